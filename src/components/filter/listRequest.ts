import { hasActivePlan } from '@/account/plans/useActivePlan';
import type { RecommendationAnswer } from '@/account/preferences/recommendationBasis';
import { corvidApi } from '@/api/corvidApi';
import type { ApiResult } from '@/api/httpClients';
import { SCREENS } from '@/constants/screens';
import type { AnsweredRequest, FirstPageLoad, ListRequest } from '@/context-store/types';
import { deviceInfo } from '@/platform/deviceInfo';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData, getUserData } from '@/store/selectors';
import {
  applyFilter,
  getParamsForFilteredRecommendations,
  getParamsForFilteredRecommendationsOfMoviesAndShows,
  isLanguageFilterApplied,
  getLanguageNames,
  getTasteParams,
  getDefaultLanguages,
} from '@/store/shared/requestParams';
import { getRefinePage } from '@/store/shared/refinePages';
import type { OnboardingRefineState, PageResponse, RefineFilterPayload } from '@/store/types';
import { commaSeparatedValues } from '@/utils/values';
import { getAppliedFilter, getEmptyFilter } from './filterPayload';
import { getActivePill, getPillOfFilter } from './quickPills';

/** The service whose titles a page shows: its films, or its series. */
export type ShownService = { _id?: string; name?: string; isAboutShows?: boolean };
/** The pages whose list follows their filter bar. */
export type ListPage = typeof SCREENS.FOR_YOU | typeof SCREENS.FOR_YOU_SHOWS_AND_MOVIES;

type Source = Pick<ListRequest, 'source' | 'params' | 'taste'>;

function recommendations(filter: RefineFilterPayload, preferences: OnboardingRefineState): Source {
  const params = getParamsForFilteredRecommendations({ ...filter, isOnboarding: false });
  const taste = getTasteParams(preferences);
  const lang = getLanguageNames(filter);
  // Languages are part of the taste, unless the user has chosen others for this list.
  return isLanguageFilterApplied(filter)
    ? { source: 'recommendations', params: { ...params, lang }, taste }
    : { source: 'recommendations', params, taste: { ...taste, lang } };
}

/** A service's page is about that service, whatever the user prefers elsewhere. */
function serviceTitles(filter: RefineFilterPayload, { name, isAboutShows }: ShownService): Source {
  const params = getParamsForFilteredRecommendationsOfMoviesAndShows({
    ...filter,
    providers: commaSeparatedValues(filter.filterByStreamingServices, 'provider') || name,
  });
  const wantsShows = filter.filterByShows || (isAboutShows && !filter.filterByMovies);
  return { source: wantsShows ? 'shows' : 'movies', params, taste: {} };
}

/** Returns undefined while the app knows that there is a plan, but not yet which one. */
function getPlanCodes(state: RootState): string | undefined {
  const codes = commaSeparatedValues(state.plansReducer.mySubscriptionPlans, 'plan_code');
  return codes || (hasActivePlan(state) ? undefined : '');
}

/** Returns the request for a page's list, based on its filter bar and the user. `isWhole` leaves out the filters. */
export function getListRequest(
  state: RootState,
  pageName: ListPage,
  service: ShownService = {},
  isWhole = false,
): ListRequest {
  const preferences = getOnboardingData(state);
  const { sortIndex, sortType } = getRefinePage(preferences, pageName);
  const isForYou = pageName === SCREENS.FOR_YOU;
  const pill = isWhole ? getPillOfFilter(state, {}) : getActivePill(state, pageName);
  const isAboutOwnServices = pill === 'My Providers';
  const is_subscribed = pill === 'My Subscription';
  const filter = {
    ...(isWhole ? getEmptyFilter : getAppliedFilter)(preferences, pageName),
    defaultSelectedLanguages: getDefaultLanguages(preferences, pageName),
    is_subscribed,
    filterByMyProviders: isAboutOwnServices,
    ...(isAboutOwnServices && { filterByStreamingServices: preferences.ottProviders.selectedProviders }),
  };
  const isFiltered = applyFilter(filter);
  return {
    isFiltered,
    sort: { sortIndex, sortType },
    ...(isForYou
      ? recommendations({ ...filter, isRefine: isFiltered }, preferences)
      : serviceTitles(filter, service)),
    userId: isForYou ? (getUserData(state).userId ?? '') : undefined,
    plan: isForYou && is_subscribed ? getPlanCodes(state) : undefined,
  };
}

const text = JSON.stringify;

/** Returns whether the titles requested with `asked` also answer `request`, apart from the fields in `but`. */
export function matchesRequest(
  asked: AnsweredRequest | undefined,
  request: ListRequest,
  ...but: ('sort' | 'taste')[]
): boolean {
  if (!asked) return false;
  const keys = Object.keys(request) as (keyof ListRequest)[];
  return keys.every(
    (key) =>
      but.some((name) => name === key) ||
      // The server knew the plan even if the app didn't.
      (key === 'plan' && asked.plan === undefined) ||
      text(asked[key]) === text(request[key]),
  );
}

type ListSituation = {
  /** The request that the current titles answer. */
  asked?: AnsweredRequest;
  /** The request for what the page should show. */
  request: ListRequest;
  load?: FirstPageLoad;
  hasTitles: boolean;
  /** The user has just switched or returned to this request. */
  isNew: boolean;
};

/**
 * Returns what a list has to do when it comes into view or its request changes. Titles that only differ in taste stay
 * until the page renews them.
 */
export function getNextStep({ asked, request, load, hasTitles, isNew }: ListSituation) {
  if (hasTitles ? matchesRequest(asked, request, 'taste') : matchesRequest(asked, request)) return 'keep';
  if (!matchesRequest(load?.request, request)) return 'load';
  if (!load?.hasFailed) return 'wait';
  return isNew ? 'load' : 'give up';
}

/** Requests the first page of a list, or a further page of the same list. */
export function fetchListPage(
  { source, params, taste, sort, refreshCount }: AnsweredRequest,
  page?: number,
): Promise<ApiResult<PageResponse & RecommendationAnswer>> {
  const query = {
    ...params,
    ...taste,
    ...(refreshCount && { refresh: true, refreshCount }),
    ...(refreshCount && !page && { unique_id: deviceInfo.uniqueId() }),
    ...(page && { page }),
  };
  if (source === 'recommendations')
    return corvidApi.fetchRecommendationsV3({ ...query, sort: sort.sortType });
  const ask = source === 'shows' ? corvidApi.getAllShows : corvidApi.getAllMovies;
  return ask({ ...query, release_status: sort.sortType } as never);
}
