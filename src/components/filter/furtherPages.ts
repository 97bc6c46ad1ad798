import type { ApiResult } from '@/api/httpClients';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { actions } from '@/context-store/actions';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import type { PageAnswer } from '@/store/types';
import { showErrorMessage } from '@/utils/flashMessages';
import { listRun, originOf } from './filteredList';
import { filterPage } from './filterPages';

const FEEDS = {
  [SCREENS.FOR_YOU]: {
    feed: 'recommendations',
    begun: 'INITIATE_MORE_RECOMMENDATIONS',
    succeeded: 'FETCH_MORE_RECOMMENDATIONS_SUCCESS',
    failed: actions.FETCH_MORE_RECOMMENDATIONS_FAILURE,
  },
  [SCREENS.FOR_YOU_SHOWS_AND_MOVIES]: {
    feed: 'recommendationsForShowsAndMovies',
    begun: 'INITIATE_MORE_RECOMMENDATIONSFORMOVIESANDSHOWS',
    succeeded: 'FETCH_MORE_RECOMMENDATIONSFORMOVIESANDSHOWS_SUCCESS',
    failed: actions.FETCH_MORE_RECOMMENDATIONSFORMOVIESANDSHOWS_FAILURE,
  },
} as const;

type AskPage = (page: number) => Promise<ApiResult<PageAnswer>>;

/**
 * Makes what a feed does when somebody comes near its end: it asks for the next page of the list that is shown, the
 * plain or the filtered one.
 */
export function furtherPages(pageName: keyof typeof FEEDS, ask: Record<'plain' | 'filtered', AskPage>) {
  const { feed, begun, succeeded, failed } = FEEDS[pageName];
  let askedBeyond: TitleRecord[] | undefined;

  return async () => {
    const isFiltered = filterPage(pageName).refined(getOnboardingData(store.getState())).applyFilter;
    const list = contextStore.getState()[feed];
    const [shown, next = 0, current = 0, last = 0] = isFiltered
      ? [list.filteredData, list.nextPageForRefine, list.currentPageForRefine, list.lastPageForRefine]
      : [list.data, list.nextPage, list.currentPage, list.lastPage];
    // The end of a list is reached many times, and its next page is asked for once.
    if (list.loadMore || askedBeyond === shown) return;
    askedBeyond = shown;
    if (next <= 0 || current >= last) return;

    const isNewest = listRun(pageName).current();
    if (isFiltered) actionDispatch('INITIATE_MORE_FILTERED_RECOMMENDATIONS', pageName);
    else actionDispatch(begun);
    const { data: answer } = await (originOf(pageName) ?? (isFiltered ? ask.filtered : ask.plain))(next);
    // A page of the list as it was before does not belong below the new titles.
    if (!answer?.data || !isNewest()) {
      actionDispatch(failed);
      if (isNewest()) showErrorMessage('No more titles could be loaded. Pull the list down to load it anew.');
    } else if (isFiltered)
      dispatchBoth('MORE_FILTERED_RECOMMENDATIONS_SUCCESS', { response: answer.data, pageName });
    else actionDispatch(succeeded, { response: answer.data, pageName });
  };
}

/** Pulls at the top are counted from 1 to 10. The server answers each with other titles. */
export const nextRefreshCount = (count: number): number => (count % 10) + 1;
