import { hasActiveOrLoadingPlan } from '@/account/plans/useActivePlan';
import type { RecommendationBasis } from '@/account/preferences/recommendationBasis';
import { corvidApi } from '@/api/corvidApi';
import type { ApiResult } from '@/api/httpClients';
import { SCREENS } from '@/constants/screens';
import type { SentRequest, FirstPageLoad, ListRequest } from '@/context-store/types';
import { deviceInfo } from '@/platform/deviceInfo';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData, getUserData } from '@/store/selectors';
import {
  applyFilter,
  getParamsForFilteredRecommendations,
  getParamsForFilteredRecommendationsOfMoviesAndShows,
  isLanguageFilterApplied,
  joinFilterLanguageNames,
  getTasteParams,
  getDefaultLanguages,
} from '@/store/shared/requestParams';
import { getFilterState } from '@/store/shared/refinePages';
import type { OnboardingRefineState, PageResponse, RefineFilterPayload } from '@/store/types';
import { commaSeparatedValues } from '@/utils/values';
import { getAppliedFilter, getEmptyFilter } from './filterPayload';
import { getActivePill, getPillForFilter } from './quickPills';

/** The service whose titles a page lists: its series if `listsShows`, otherwise its films. */
export type SelectedService = { _id?: string; name?: string; listsShows?: boolean };
/** The pages that load their titles with `useFilteredList`. */
export type FilteredPageName = typeof SCREENS.FOR_YOU | typeof SCREENS.FOR_YOU_SHOWS_AND_MOVIES;

type ListQuery = Pick<ListRequest, 'source' | 'params' | 'taste'>;

function getRecommendationsQuery(filter: RefineFilterPayload, preferences: OnboardingRefineState): ListQuery {
  const params = getParamsForFilteredRecommendations({ ...filter, isOnboarding: false });
  const taste = getTasteParams(preferences);
  const lang = joinFilterLanguageNames(filter);
  // Languages are part of the taste, unless the user has chosen others for this list.
  return isLanguageFilterApplied(filter)
    ? { source: 'recommendations', params: { ...params, lang }, taste }
    : { source: 'recommendations', params, taste: { ...taste, lang } };
}

/** A service's page ignores the preferences set elsewhere. */
function getServiceQuery(filter: RefineFilterPayload, { name, listsShows }: SelectedService): ListQuery {
  const params = getParamsForFilteredRecommendationsOfMoviesAndShows({
    ...filter,
    providers: commaSeparatedValues(filter.filterByStreamingServices, 'provider') || name,
  });
  const wantsShows = filter.filterByShows || (listsShows && !filter.filterByMovies);
  return { source: wantsShows ? 'shows' : 'movies', params, taste: {} };
}

/** Returns the codes of the user's plans, or undefined if they have a plan that hasn't loaded yet. */
function getPlanCodes(state: RootState): string | undefined {
  const codes = commaSeparatedValues(state.plansReducer.mySubscriptionPlans, 'plan_code');
  return codes || (hasActiveOrLoadingPlan(state) ? undefined : '');
}

type ListRequestOptions = {
  /** The service, if the page is about one. */
  service?: SelectedService;
  ignoreFilters?: boolean;
};

export function getListRequest(
  state: RootState,
  pageName: FilteredPageName,
  { service = {}, ignoreFilters = false }: ListRequestOptions = {},
): ListRequest {
  const preferences = getOnboardingData(state);
  const { sortIndex, sortType } = getFilterState(preferences, pageName);
  const isForYou = pageName === SCREENS.FOR_YOU;
  const pill = ignoreFilters ? getPillForFilter(state, {}) : getActivePill(state, pageName);
  const isMyProvidersActive = pill === 'My Providers';
  const is_subscribed = pill === 'My Subscription';
  const filter = {
    ...(ignoreFilters ? getEmptyFilter : getAppliedFilter)(preferences, pageName),
    defaultSelectedLanguages: getDefaultLanguages(preferences, pageName),
    is_subscribed,
    filterByMyProviders: isMyProvidersActive,
    ...(isMyProvidersActive && { filterByStreamingServices: preferences.ottProviders.selectedProviders }),
  };
  const isFiltered = applyFilter(filter);
  return {
    isFiltered,
    sort: { sortIndex, sortType },
    ...(isForYou
      ? getRecommendationsQuery({ ...filter, isRefine: isFiltered }, preferences)
      : getServiceQuery(filter, service)),
    userId: isForYou ? (getUserData(state).userId ?? '') : undefined,
    plan: isForYou && is_subscribed ? getPlanCodes(state) : undefined,
  };
}

const toJson = JSON.stringify;

/** Whether titles that were loaded for one request are also right for another. Fields in `except` may differ. */
export function matchesRequest(
  earlierRequest: SentRequest | undefined,
  request: ListRequest,
  { except = [] }: { except?: ('sort' | 'taste')[] } = {},
): boolean {
  if (!earlierRequest) return false;
  const keys = Object.keys(request) as (keyof ListRequest)[];
  return keys.every(
    (key) =>
      except.some((name) => name === key) ||
      // The app hadn't loaded the user's plan yet, but the server had already taken it into account.
      (key === 'plan' && earlierRequest.plan === undefined) ||
      toJson(earlierRequest[key]) === toJson(request[key]),
  );
}

type ListState = {
  /** The request that loaded the current titles. */
  answeredRequest?: SentRequest;
  /** The request for the titles that the page should show. */
  request: ListRequest;
  latestLoad?: FirstPageLoad;
  hasTitles: boolean;
  /** Whether to retry a failed request, because it has just changed or the user has just returned to the page. */
  shouldRetry: boolean;
};

/**
 * Returns what to do when a list comes into view or its request changes. If only the user's taste has changed, the
 * current titles stay until the page reloads them. "give up" means that the request has failed and isn't sent again.
 */
export function getNextListStep({ answeredRequest, request, latestLoad, hasTitles, shouldRetry }: ListState) {
  if (matchesRequest(answeredRequest, request, { except: hasTitles ? ['taste'] : [] })) return 'keep';
  if (!matchesRequest(latestLoad?.request, request)) return 'load';
  if (!latestLoad?.hasFailed) return 'wait';
  return shouldRetry ? 'load' : 'give up';
}

/** Fetches a page of a list, by default the first. */
export function fetchListPage(
  { source, params, taste, sort, refreshCount }: SentRequest,
  page?: number,
): Promise<ApiResult<PageResponse & RecommendationBasis>> {
  const query = {
    ...params,
    ...taste,
    ...(refreshCount && { refresh: true, refreshCount }),
    ...(refreshCount && !page && { unique_id: deviceInfo.uniqueId() }),
    ...(page && { page }),
  };
  if (source === 'recommendations')
    return corvidApi.fetchRecommendationsV3({ ...query, sort: sort.sortType });
  const fetchTitles = source === 'shows' ? corvidApi.getAllShows : corvidApi.getAllMovies;
  return fetchTitles({ ...query, release_status: sort.sortType });
}
