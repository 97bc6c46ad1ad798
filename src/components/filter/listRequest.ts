import { hasGoodPlan } from '@/account/plans/useGoodPlan';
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
  languageNames,
  tasteParams,
  usualLanguages,
} from '@/store/shared/requestParams';
import { refinedPage } from '@/store/shared/refinePages';
import type { OnboardingRefineState, PageAnswer, RefineFilterPayload } from '@/store/types';
import { commaSeparatedValues } from '@/utils/values';
import { appliedFilter, noFilter } from './filterPayload';
import { activePill, pillOf } from './quickPills';

/** The service whose titles a page shows: its films, or its series. */
export type ShownService = { _id?: string; name?: string; isAboutShows?: boolean };
/** The pages that load what their bar speaks of. */
export type ListPage = typeof SCREENS.FOR_YOU | typeof SCREENS.FOR_YOU_SHOWS_AND_MOVIES;

type Source = Pick<ListRequest, 'source' | 'params' | 'taste'>;

function recommendations(filter: RefineFilterPayload, preferences: OnboardingRefineState): Source {
  const params = getParamsForFilteredRecommendations({ ...filter, isOnboarding: false });
  const taste = tasteParams(preferences);
  const lang = languageNames(filter);
  // Languages are a matter of taste, unless somebody has chosen others for this list.
  return isLanguageFilterApplied(filter)
    ? { source: 'recommendations', params: { ...params, lang }, taste }
    : { source: 'recommendations', params, taste: { ...taste, lang } };
}

/** The page of a service is about that service, whatever the person prefers elsewhere. */
function titlesOfService(filter: RefineFilterPayload, { name, isAboutShows }: ShownService): Source {
  const params = getParamsForFilteredRecommendationsOfMoviesAndShows({
    ...filter,
    providers: commaSeparatedValues(filter.filterByStreamingServices, 'provider') || name,
  });
  const wantsShows = filter.filterByShows || (isAboutShows && !filter.filterByMovies);
  return { source: wantsShows ? 'shows' : 'movies', params, taste: {} };
}

/** Nothing while the phone knows that there is a plan, but not yet which one. */
function planOf(state: RootState): string | undefined {
  const codes = commaSeparatedValues(state.plansReducer.mySubscriptionPlans, 'plan_code');
  return codes || (hasGoodPlan(state) ? undefined : '');
}

/** What a page has to show now: all that its bar says, and for whom. `isWhole` leaves out what narrows it. */
export function listRequest(
  state: RootState,
  pageName: ListPage,
  service: ShownService = {},
  isWhole = false,
): ListRequest {
  const preferences = getOnboardingData(state);
  const { sortIndex, sortType } = refinedPage(preferences, pageName);
  const isForYou = pageName === SCREENS.FOR_YOU;
  const pill = isWhole ? pillOf(state, {}) : activePill(state, pageName);
  const isAboutOwnServices = pill === 'My Providers';
  const is_subscribed = pill === 'My Subscription';
  const filter = {
    ...(isWhole ? noFilter : appliedFilter)(preferences, pageName),
    defaultSelectedLanguages: usualLanguages(preferences, pageName),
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
      : titlesOfService(filter, service)),
    userId: isForYou ? (getUserData(state).userId ?? '') : undefined,
    plan: isForYou && is_subscribed ? planOf(state) : undefined,
  };
}

const text = JSON.stringify;

/** Whether titles that were asked for like that are those of the request; `but` is left out of account. */
export function fits(
  asked: AnsweredRequest | undefined,
  request: ListRequest,
  ...but: ('sort' | 'taste')[]
): boolean {
  if (!asked) return false;
  const keys = Object.keys(request) as (keyof ListRequest)[];
  return keys.every(
    (key) =>
      but.some((name) => name === key) ||
      // The server knew the plan all the same.
      (key === 'plan' && asked.plan === undefined) ||
      text(asked[key]) === text(request[key]),
  );
}

type Situation = {
  /** What the titles that are there were asked for. */
  asked?: AnsweredRequest;
  /** What the page speaks of now. */
  request: ListRequest;
  load?: FirstPageLoad;
  hasTitles: boolean;
  /** Somebody has just come to this request, or come back to it. */
  isNew: boolean;
};

/**
 * What a list does when somebody looks at it or changes what it speaks of. Titles that are right but for the person's taste
 * stay: the page says when others may take their place.
 */
export function stepOf({ asked, request, load, hasTitles, isNew }: Situation) {
  if (hasTitles ? fits(asked, request, 'taste') : fits(asked, request)) return 'keep';
  if (!fits(load?.request, request)) return 'load';
  if (!load?.hasFailed) return 'wait';
  return isNew ? 'load' : 'give up';
}

/** Asks for the first page, or for a further one of the very same titles. */
export function askFor(
  { source, params, taste, sort, refreshCount }: AnsweredRequest,
  page?: number,
): Promise<ApiResult<PageAnswer & RecommendationAnswer>> {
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
