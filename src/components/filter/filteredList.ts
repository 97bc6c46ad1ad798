import { keepRecommendationBasis } from '@/account/preferences/recommendationBasis';
import { corvidApi } from '@/api/corvidApi';
import type { ApiResult } from '@/api/httpClients';
import { SCREENS } from '@/constants/screens';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { getOnboardingData, getUserData } from '@/store/selectors';
import {
  getParamsForFilteredRecommendations,
  getParamsForFilteredRecommendationsOfMoviesAndShows,
} from '@/store/shared/requestParams';
import { store } from '@/store/store';
import type { PageAnswer, RefineFilter, RefineFilterPayload, RefinePage } from '@/store/types';
import { showErrorMessage } from '@/utils/flashMessages';
import { newestRun } from '@/utils/newestRun';
import { commaSeparatedValues } from '@/utils/values';
import { filterPage } from './filterPages';
import { activePill } from './quickPills';

/** The service whose titles a page shows: its films, or its series. */
export type ShownService = { _id?: string; name?: string; isAboutShows?: boolean };
type Payload = RefineFilterPayload & { pageName: string };

const runs: Record<string, ReturnType<typeof newestRun> | undefined> = {};

/** A list belongs to what was chosen last. Whoever loads its first page begins a run, and further pages belong to it. */
export const listRun = (pageName: string) => (runs[pageName] ??= newestRun());

const STEPS = {
  filter: [
    'INITIATE_FILTERED_RECOMMENDATIONS',
    'FILTERED_RECOMMENDATIONS_SUCCESS',
    'FILTERED_RECOMMENDATIONS_FAILURE',
  ],
  sort: ['INITIATE_SORT_RECOMMENDATIONS', 'SORT_RECOMMENDATIONS_SUCCESS', 'SORT_RECOMMENDATIONS_FAILURE'],
} as const;

const refined = (pageName: string) => filterPage(pageName).refined(getOnboardingData(store.getState()));

/** `onFailure` is not called once something else has been chosen. */
async function loadFirstPage(
  pageName: string,
  change: keyof typeof STEPS,
  ask: AskPage,
  onFailure?: () => void,
): Promise<void> {
  const [begun, succeeded, failed] = STEPS[change];
  const isNewest = listRun(pageName).begin();
  actionDispatch(begun, pageName);
  const { data } = await ask();
  if (!isNewest()) return;
  if (data?.data) {
    actionDispatch(succeeded, { response: data.data, pageName, isFiltered: refined(pageName).applyFilter });
    return;
  }
  actionDispatch(failed, { pageName });
  onFailure?.();
}

/** The page of a service is about that service, whatever the person prefers elsewhere. */
const NO_PREFERENCES: RefineFilterPayload = {
  defaultSelectedProviders: [],
  defaultSelectedGenres: [],
};

/** One page of a service's titles, as its filter has them. */
export function askForServiceTitles(payload: RefineFilterPayload, service?: ShownService, page?: number) {
  const query = getParamsForFilteredRecommendationsOfMoviesAndShows(
    {
      ...payload,
      ...NO_PREFERENCES,
      providers: commaSeparatedValues(payload.filterByStreamingServices, 'provider') || service?.name,
      release_status: payload.sortType,
    },
    page !== undefined,
    page,
  );
  const wantsShows = payload.filterByShows || (service?.isAboutShows && !payload.filterByMovies);
  return wantsShows ? corvidApi.getAllShows(query) : corvidApi.getAllMovies(query);
}

const PLAIN_LISTS: Record<string, 'recommendations' | 'recommendationsForShowsAndMovies' | undefined> = {
  [SCREENS.FOR_YOU]: 'recommendations',
  [SCREENS.FOR_YOU_SHOWS_AND_MOVIES]: 'recommendationsForShowsAndMovies',
};

/** Whether the page can show its list as it is without a filter. It cannot while something is on its way. */
function hasPlainList(pageName: string): boolean {
  const list = PLAIN_LISTS[pageName];
  if (!list) return true;
  const { data, loading } = contextStore.getState()[list];
  return data.length > 0 && !loading;
}

/** Without a number: the first page. */
type AskPage = (page?: number) => Promise<ApiResult<PageAnswer>>;

async function askForRecommendations(payload: Payload) {
  const result = await corvidApi.fetchRecommendationsV3(getParamsForFilteredRecommendations(payload));
  if (result.data?.data.type) keepRecommendationBasis(result.data.data);
  return result;
}

const firstPageOf =
  (payload: Payload, service?: ShownService): AskPage =>
  () =>
    payload.pageName === SCREENS.FOR_YOU
      ? askForRecommendations(payload)
      : askForServiceTitles(payload, service);

/** "My Subscription" is on for somebody signed in who has never touched it. A filter beside it must not take it away. */
function withOwnServices(payload: Payload): Payload {
  if (payload.pageName !== SCREENS.FOR_YOU || payload.is_subscribed !== undefined) return payload;
  const pill = activePill(payload as RefineFilter, !!getUserData(store.getState()).userId);
  return { ...payload, is_subscribed: pill === 'My Subscription' };
}

type Narrowing = { service?: ShownService; needsList?: boolean; ask?: AskPage };

/**
 * Narrows a page. The server is asked once, and not at all where the list without a filter is there already. Says whether
 * it was.
 */
export function narrow(wish: Payload, { service, needsList = wish.isRefine, ask }: Narrowing = {}): boolean {
  const payload = withOwnServices(wish);
  const { pageName } = payload;
  const isThere = hasPlainList(pageName);
  dispatchBoth('APPLY_REFINE_FILTER', payload);
  // What is still under way belongs to the filter before.
  listRun(pageName).end();
  const asks = !!PLAIN_LISTS[pageName] && (needsList || !isThere);
  if (asks) void loadFirstPage(pageName, 'filter', ask ?? firstPageOf(payload, service));
  return asks;
}

const origins: Record<string, { isNewest: () => boolean; ask: AskPage } | undefined> = {};

/** Where the list of a page goes on when it did not come from the page's own requests. */
export const originOf = (pageName: string): AskPage | undefined =>
  origins[pageName]?.isNewest() ? origins[pageName].ask : undefined;

/** A page about films shows films, also while no pill says so. */
const ofService = ({ _id, isAboutShows = false }: ShownService, payload: Payload): RefineFilterPayload => ({
  filterByStreamingServices: [{ _id }],
  ...(!payload.filterByMovies &&
    !payload.filterByShows && { filterByMovies: !isAboutShows, filterByShows: isAboutShows }),
});

/** Takes back what the Refine screen has narrowed. A pill that is still on has its own titles. */
export function clearChoices(wish: Payload, hasPill: boolean, service?: ShownService): void {
  const payload = withOwnServices(wish);
  const { pageName } = payload;
  const filter = { ...payload, ...(service && ofService(service, payload)) };
  const ask: AskPage = (page) =>
    corvidApi.fetchRecommendationsV3(getParamsForFilteredRecommendations(filter, page !== undefined, page));
  if (narrow(payload, { needsList: hasPill, ask }) && service)
    origins[pageName] = { isNewest: listRun(pageName).current(), ask };
}

const keepSort = (pageName: string, { sortIndex, sortType }: Pick<RefinePage, 'sortIndex' | 'sortType'>) =>
  dispatchBoth('SORT_DATA', { pageName, sortIndex, sortType: sortType ?? '' });

/** Sorts For You, or chooses between what a service has and what it will have. */
export function sortList(payload: Payload, sortIndex: number, service?: ShownService): void {
  const { pageName, sortType } = payload;
  const before = refined(pageName);
  keepSort(pageName, { sortIndex, sortType });
  const isForYou = pageName === SCREENS.FOR_YOU;
  void loadFirstPage(pageName, isForYou ? 'sort' : 'filter', firstPageOf(payload, service), () => {
    // The titles of a filtered service have gone, and the page itself says so.
    if (!isForYou && before.applyFilter) return;
    keepSort(pageName, before);
    showErrorMessage('Your titles could not be sorted. Please try again.');
  });
}
