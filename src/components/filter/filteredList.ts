import { keepRecommendationBasis } from '@/account/preferences/recommendationBasis';
import { trackLoadError } from '@/analytics/analyticsParams';
import { AMBIGUOUS_REFUSAL } from '@/api/effectiveStatus';
import { getPageEntries } from '@/api/plainRequest';
import { SCREENS } from '@/constants/screens';
import { actions } from '@/context-store/actions';
import { FEEDS, getFeedTitles } from '@/context-store/cases/feeds';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import type { AnsweredRequest, FirstPageLoad, ListRequest, RecommendationList } from '@/context-store/types';
import { fetchFirstPage, fetchNextEntries } from '@/utils/pagedLists';
import { fetchListPage, matchesRequest, type ListPage } from './listRequest';

/** The context store's events for each step of a load. */
const EVENTS = {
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

const getLoadEvents = (pageName: ListPage, { isFiltered }: ListRequest) =>
  EVENTS[isFiltered ? 'filtered' : pageName];

/** The plain or filtered list of a feed, with its request. */
export const selectList = (feed: RecommendationList, { isFiltered }: ListRequest) =>
  isFiltered
    ? {
        titles: feed.filteredData,
        asked: feed.answeredRequestForRefine,
        load: feed.firstPageLoadForRefine,
        count: feed.totalCountForRefine,
        nextPage: feed.nextPageForRefine,
      }
    : {
        titles: feed.data,
        asked: feed.answeredRequest,
        load: feed.firstPageLoad,
        count: feed.totalCount,
        nextPage: feed.nextPage,
      };

const getCurrentList = (pageName: ListPage, request: ListRequest) =>
  selectList(contextStore.getState()[FEEDS[pageName]], request);

const setFirstPageLoad = (
  pageName: ListPage,
  { isFiltered }: Pick<ListRequest, 'isFiltered'>,
  load?: FirstPageLoad,
) => actionDispatch('TRACK_FIRST_PAGE_LOAD', { pageName, isFiltered, load });

/** Drops a pending load when the page returns to what its list already shows, so it can't replace those titles. */
export function cancelOutdatedLoad(pageName: ListPage, request: ListRequest): void {
  const { load } = getCurrentList(pageName, request);
  if (load && !matchesRequest(load.request, request)) setFirstPageLoad(pageName, request);
}

/** Empties the list and drops pending loads, so that the next visit starts fresh. */
export function resetList(pageName: ListPage): void {
  for (const { first } of [EVENTS[pageName], EVENTS.filtered]) actionDispatch(first[0], { pageName });
  for (const isFiltered of [true, false]) setFirstPageLoad(pageName, { isFiltered });
}

/** Fetches a page. Returns nothing for an answer without a title list, or for a `AMBIGUOUS_REFUSAL` that `isInDoubt`. */
const createPageFetcher = (asked: AnsweredRequest, isInDoubt: boolean) => async (number?: number) => {
  const { data: answer } = await fetchListPage(asked, number);
  if (isInDoubt && answer?.status === AMBIGUOUS_REFUSAL) return undefined;
  const entries = answer && getPageEntries(getFeedTitles(answer.data), number);
  return entries && { ...answer.data, entries, nextPage: answer.data.nextPage ?? 0 };
};

/** Sorted, so that the order of selection doesn't matter. */
const getSortedLanguages = (request?: ListRequest) => `${request?.taste.lang}`.split(',').sort().join();

type FirstPageOptions = {
  /** Keeps the current titles on screen until new ones arrive. */
  keepsTitles?: boolean;
  refreshCount?: number;
  /** Called when the titles arrive. Returns whether to show them. */
  makeRoom?: () => boolean;
};

/**
 * Loads the first page of a list. Returns false if that fails and the old titles stay, so that the caller can tell the
 * user.
 */
export async function loadFirstPage(
  pageName: ListPage,
  request: ListRequest,
  { keepsTitles, refreshCount, makeRoom = () => true }: FirstPageOptions = {},
): Promise<boolean> {
  const [begun, came, failed] = getLoadEvents(pageName, request).first;
  const { titles, asked: before } = getCurrentList(pageName, request);
  // If only the sort or taste differs, the titles stay until new ones arrive.
  const isKnown = titles.length > 0 && matchesRequest(before, request, 'sort', 'taste');
  const keeps = keepsTitles || isKnown;
  const load = { request };
  setFirstPageLoad(pageName, request, load);
  if (!keeps) actionDispatch(begun, { pageName, isMovies: request.source === 'movies' });

  const answeredRequest = { ...request, refreshCount };
  // Other languages may really have no titles.
  const isInDoubt = isKnown && getSortedLanguages(before) === getSortedLanguages(request);
  const answer = await fetchFirstPage(createPageFetcher(answeredRequest, isInDoubt));
  if (getCurrentList(pageName, request).load !== load) return true;
  if (answer) {
    if (answer.type) keepRecommendationBasis(answer);
    if (makeRoom()) actionDispatch(came, { pageName, answeredRequest, response: answer });
    setFirstPageLoad(pageName, request);
    if (pageName === SCREENS.FOR_YOU) dispatchBoth('UPDATE_FORYOU_SYNC_STATUS', false);
    return true;
  }
  trackLoadError('recommendationsforyouerror', 'Undefined');
  if (!keeps) actionDispatch(failed, { pageName });
  setFirstPageLoad(pageName, request, { request, hasFailed: true });
  return !keeps;
}

/** Lists whose next page is loading. The user can leave a list and return to it in the meantime. */
const loadingNextPage = new Set<AnsweredRequest>();

/** Appends the next page, requested with the same parameters as the first. Returns whether that failed. */
export async function loadNextPage(pageName: ListPage, request: ListRequest): Promise<boolean> {
  const { asked, nextPage, titles } = getCurrentList(pageName, request);
  if (!asked || loadingNextPage.has(asked) || !nextPage) return false;
  loadingNextPage.add(asked);
  const [begun, came, failed] = getLoadEvents(pageName, request).further;
  actionDispatch(begun, { pageName });
  const page = await fetchNextEntries(titles, nextPage, createPageFetcher(asked, false));
  loadingNextPage.delete(asked);
  // Drop the page if the list has been replaced in the meantime.
  const isItsPage = getCurrentList(pageName, request).asked === asked;
  if (page && isItsPage) actionDispatch(came, { pageName, response: page });
  else actionDispatch(failed, { pageName });
  return isItsPage && !page;
}
