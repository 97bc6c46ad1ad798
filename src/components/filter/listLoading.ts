import { storeRecommendationBasis } from '@/account/preferences/recommendationBasis';
import { reportErrorOrRetry } from '@/analytics/analyticsParams';
import { AMBIGUOUS_REFUSAL } from '@/api/effectiveStatus';
import { getPageEntries } from '@/api/httpRequest';
import { SCREENS } from '@/constants/screens';
import { actions } from '@/context-store/actions';
import { FEED_KEYS, getFeedTitles } from '@/context-store/cases/feeds';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import type { SentRequest, FirstPageLoad, ListRequest, RecommendationList } from '@/context-store/types';
import { fetchFirstNonEmptyPage, fetchNextEntries } from '@/utils/pagedLists';
import { fetchListPage, matchesRequest, type FilteredPageName } from './listRequest';

/** The context store's actions for the start, success and failure of each load. */
const LOAD_ACTIONS = {
  [SCREENS.FOR_YOU]: {
    first: [
      'INITIATE_FETCH_RECOMMENDATIONS',
      'FETCH_RECOMMENDATIONS_SUCCESS',
      'FETCH_RECOMMENDATIONS_FAILURE',
    ],
    further: [
      'INITIATE_MORE_RECOMMENDATIONS',
      'FETCH_MORE_RECOMMENDATIONS_SUCCESS',
      actions.FETCH_MORE_RECOMMENDATIONS_FAILURE,
    ],
  },
  [SCREENS.FOR_YOU_SHOWS_AND_MOVIES]: {
    first: [
      'INITIATE_FETCH_RECOMMENDATIONS_MOVIES_AND_SHOWS',
      'FETCH_RECOMMENDATIONS_SUCCESS_FOR_MOVIES_AND_SHOWS',
      'FETCH_RECOMMENDATIONS_FAILURE_FOR_MOVIES_AND_SHOWS',
    ],
    further: [
      'INITIATE_MORE_RECOMMENDATIONSFORMOVIESANDSHOWS',
      'FETCH_MORE_RECOMMENDATIONSFORMOVIESANDSHOWS_SUCCESS',
      actions.FETCH_MORE_RECOMMENDATIONSFORMOVIESANDSHOWS_FAILURE,
    ],
  },
  filtered: {
    first: [
      'INITIATE_FILTERED_RECOMMENDATIONS',
      'FILTERED_RECOMMENDATIONS_SUCCESS',
      'FILTERED_RECOMMENDATIONS_FAILURE',
    ],
    further: [
      'INITIATE_MORE_FILTERED_RECOMMENDATIONS',
      'MORE_FILTERED_RECOMMENDATIONS_SUCCESS',
      'MORE_FILTERED_RECOMMENDATIONS_FAILURE',
    ],
  },
} as const;

const getLoadActions = (pageName: FilteredPageName, { isFiltered }: ListRequest) =>
  LOAD_ACTIONS[isFiltered ? 'filtered' : pageName];

/** A feed has a filtered and an unfiltered list. Returns the one that the request is for. */
export const getListForRequest = (feed: RecommendationList, { isFiltered }: ListRequest) =>
  isFiltered
    ? {
        titles: feed.filteredData,
        answeredRequest: feed.answeredRequestForRefine,
        latestLoad: feed.firstPageLoadForRefine,
        count: feed.totalCountForRefine,
        nextPage: feed.nextPageForRefine,
      }
    : {
        titles: feed.data,
        answeredRequest: feed.answeredRequest,
        latestLoad: feed.firstPageLoad,
        count: feed.totalCount,
        nextPage: feed.nextPage,
      };

const getCurrentList = (pageName: FilteredPageName, request: ListRequest) =>
  getListForRequest(contextStore.getState()[FEED_KEYS[pageName]], request);

const setFirstPageLoad = (pageName: FilteredPageName, load: FirstPageLoad) =>
  actionDispatch('TRACK_FIRST_PAGE_LOAD', { pageName, isFiltered: load.request.isFiltered, load });

const clearFirstPageLoad = (pageName: FilteredPageName, { isFiltered }: Pick<ListRequest, 'isFiltered'>) =>
  actionDispatch('TRACK_FIRST_PAGE_LOAD', { pageName, isFiltered, load: undefined });

/** Drops any load for a different request, because the current titles already match this one. */
export function cancelOutdatedLoad(pageName: FilteredPageName, request: ListRequest): void {
  const { latestLoad } = getCurrentList(pageName, request);
  if (latestLoad && !matchesRequest(latestLoad.request, request)) clearFirstPageLoad(pageName, request);
}

/** Empties the page's unfiltered and filtered lists, and drops pending loads, so that the next visit starts fresh. */
export function resetLists(pageName: FilteredPageName): void {
  const startActions = [LOAD_ACTIONS[pageName].first[0], LOAD_ACTIONS.filtered.first[0]];
  for (const startAction of startActions) actionDispatch(startAction, { pageName });
  for (const isFiltered of [true, false]) clearFirstPageLoad(pageName, { isFiltered });
}

/**
 * Creates a function that fetches a page of titles, and returns undefined if that fails. An `AMBIGUOUS_REFUSAL`
 * means that the list is empty or, with `shouldHaveTitles`, that the request has failed.
 */
const createPageFetcher = (request: SentRequest, shouldHaveTitles?: boolean) => async (page?: number) => {
  const { data: response } = await fetchListPage(request, page);
  if (shouldHaveTitles && response?.status === AMBIGUOUS_REFUSAL) return undefined;
  const entries = response && getPageEntries(getFeedTitles(response.data), page);
  return entries && { ...response.data, entries, nextPage: response.data.nextPage ?? 0 };
};

const getSortedLanguages = (request?: ListRequest) => `${request?.taste.lang}`.split(',').sort().join();

type FirstPageOptions = {
  /** Keeps the current titles on screen until new ones arrive. */
  keepTitles?: boolean;
  refreshCount?: number;
  /** Called when the titles arrive. Returns whether to show them. */
  shouldShow?: () => boolean;
};

/**
 * Loads the first page of a list. Returns false if that fails and the old titles stay, so that the caller can tell the
 * user.
 */
export async function loadFirstPage(
  pageName: FilteredPageName,
  request: ListRequest,
  { keepTitles, refreshCount, shouldShow = () => true }: FirstPageOptions = {},
): Promise<boolean> {
  const [startAction, successAction, failureAction] = getLoadActions(pageName, request).first;
  const { titles, answeredRequest: previousRequest } = getCurrentList(pageName, request);
  // If only the sort order or the taste differs, the titles stay until new ones arrive.
  const hasSimilarTitles =
    titles.length > 0 && matchesRequest(previousRequest, request, { except: ['sort', 'taste'] });
  const shouldKeepTitles = keepTitles || hasSimilarTitles;
  const load = { request };
  setFirstPageLoad(pageName, load);
  if (!shouldKeepTitles) actionDispatch(startAction, { pageName, isMovies: request.source === 'movies' });

  const sentRequest = { ...request, refreshCount };
  // A different language may really have no titles, so only expect some if the languages are the same.
  const shouldHaveTitles =
    hasSimilarTitles && getSortedLanguages(previousRequest) === getSortedLanguages(request);
  const response = await fetchFirstNonEmptyPage(createPageFetcher(sentRequest, shouldHaveTitles));
  // A newer load has replaced this one, or the page no longer needs it.
  if (getCurrentList(pageName, request).latestLoad !== load) return true;
  if (response) {
    if (response.type) storeRecommendationBasis(response);
    if (shouldShow()) actionDispatch(successAction, { pageName, answeredRequest: sentRequest, response });
    clearFirstPageLoad(pageName, request);
    if (pageName === SCREENS.FOR_YOU) dispatchBoth('UPDATE_FORYOU_SYNC_STATUS', false);
    return true;
  }
  // The event is called "error_retry_click", but also reports the failure itself, before any tap on "Try Again".
  reportErrorOrRetry('recommendationsforyouerror', 'Undefined');
  if (!shouldKeepTitles) actionDispatch(failureAction, { pageName });
  setFirstPageLoad(pageName, { request, hasFailed: true });
  return !shouldKeepTitles;
}

/**
 * The lists whose next page is loading, identified by their requests. Without this, a user who leaves a list and
 * returns to it could load the same page twice.
 */
const listsLoadingNextPage = new Set<SentRequest>();

/** Appends the next page, requested with the same parameters as the first. Returns false if that fails. */
export async function loadNextPage(pageName: FilteredPageName, request: ListRequest): Promise<boolean> {
  const { answeredRequest, nextPage, titles } = getCurrentList(pageName, request);
  if (!answeredRequest || listsLoadingNextPage.has(answeredRequest) || !nextPage) return true;
  listsLoadingNextPage.add(answeredRequest);
  const [startAction, successAction, failureAction] = getLoadActions(pageName, request).further;
  actionDispatch(startAction, { pageName });
  const page = await fetchNextEntries(titles, nextPage, createPageFetcher(answeredRequest));
  listsLoadingNextPage.delete(answeredRequest);
  // Drop the page if the list has been replaced during the request.
  const isSameList = getCurrentList(pageName, request).answeredRequest === answeredRequest;
  if (page && isSameList) actionDispatch(successAction, { pageName, response: page });
  else actionDispatch(failureAction, { pageName });
  return !isSameList || !!page;
}
