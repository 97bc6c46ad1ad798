import { hasGoodPlan } from '@/account/plans/useGoodPlan';
import type { RecommendationAnswer } from '@/account/preferences/recommendationBasis';
import { corvidApi } from '@/api/corvidApi';
import type { ApiResult } from '@/api/httpClients';
import { SCREENS } from '@/constants/screens';
import type { AnsweredRequest, ListRequest } from '@/context-store/types';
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
import { appliedFilter } from './filterPayload';
import { activePill } from './quickPills';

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

/** What a page has to show now: all that its bar says, and for whom. */
export function listRequest(state: RootState, pageName: ListPage, service: ShownService = {}): ListRequest {
  const preferences = getOnboardingData(state);
  const { sortIndex, sortType } = refinedPage(preferences, pageName);
  const isForYou = pageName === SCREENS.FOR_YOU;
  const pill = activePill(state, pageName);
  const isAboutOwnServices = pill === 'My Providers';
  const is_subscribed = pill === 'My Subscription';
  const filter = {
    ...appliedFilter(preferences, pageName),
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
  but?: 'sort' | 'taste',
): boolean {
  if (!asked) return false;
  const keys = Object.keys(request) as (keyof ListRequest)[];
  return keys.every(
    (key) =>
      key === but ||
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
  /** The first page that is on its way. */
  underWay?: ListRequest;
  hasTitles: boolean;
  /** Somebody has just come to this request, or come back to it. */
  isNew: boolean;
};

/**
 * What a list does when somebody looks at it or changes what it speaks of. It keeps what is right, and waits for what is
 * coming. Titles that are right but for the person's taste stay until others can be had.
 */
export function stepOf({ asked, request, underWay, hasTitles, isNew }: Situation) {
  const isTriedAgain = asked?.hasFailed && isNew;
  if (fits(asked, request) && !isTriedAgain) return 'keep';
  if (fits(underWay, request)) return 'wait';
  return hasTitles && fits(asked, request, 'taste') ? 'load when connected' : 'load';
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
