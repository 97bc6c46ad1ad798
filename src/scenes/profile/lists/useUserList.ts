import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { isSignedIn } from '@/account/currentUser';
import type { TitleRecord } from '@/constants/records';
import { loadNextPageWithRetry } from '@/components/page/loadNextPageWithRetry';
import { waitForRestoredState } from '@/context-store/restoreAppState';
import { useContextStore } from '@/context-store/StoreProvider';
import { loadWithRetry } from '@/platform/retry';
import type { RootState } from '@/store/rootReducers';
import { getUserData } from '@/store/selectors';
import {
  loadUserList,
  withoutTitles,
  type ListLoadResult,
  type UserListName,
} from '@/account/titles/userLists';
import { useAppNavigation } from '@/utils/appNavigation';
import { createTaskTracker } from '@/utils/taskTracker';

export type UserListState = ListLoadResult & {
  titles: TitleRecord[];
  isLoading?: boolean;
  isLoadingMore?: boolean;
  load(): Promise<void>;
  loadMore(): void;
};

const selectHiddenTitles = (state: RootState) => getUserData(state).hiddenMoviesOrShows;

/**
 * Returns the titles of one of the user's lists, and updates them when they change anywhere in the app. Hidden titles
 * only appear in their own list.
 */
function useListTitles(name: UserListName): TitleRecord[] {
  const watchlist = useContextStore((state) => state.watchlist.data);
  const liked = useSelector((state: RootState) => getUserData(state).likedMoviesOrShows);
  const hidden = useSelector(selectHiddenTitles);
  return useMemo(
    () => (name === 'hidden' ? hidden : withoutTitles({ watchlist, liked }[name], hidden)),
    [name, watchlist, liked, hidden],
  );
}

/** Loads one of the user's lists. Guests' lists are only saved on the device. */
export function useUserList(name: UserListName): UserListState {
  const titles = useListTitles(name);
  const [state, setState] = useState<Omit<UserListState, 'titles' | 'load' | 'loadMore'>>({
    isLoading: true,
  });
  const isBusy = useRef(false);
  /**
   * The titles in the list when the next page was last requested. This prevents duplicate requests, because a list may
   * call `loadMore` repeatedly while the user is at its end.
   */
  const titlesAtLastRequest = useRef<TitleRecord[]>(undefined);
  const navigation = useAppNavigation();
  const [loadTracker] = useState(createTaskTracker);
  useEffect(() => loadTracker.cancel, [loadTracker]);

  const loadTitles = useCallback(
    async ({ isNextPage }: { isNextPage: boolean }) => {
      if (isBusy.current) return;
      isBusy.current = true;
      setState((previous) => ({ ...previous, [isNextPage ? 'isLoadingMore' : 'isLoading']: true }));
      await waitForRestoredState();
      const isLatest = loadTracker.start();
      const attemptLoad = async () => {
        // Set this for each attempt, so that other loads can run in between.
        isBusy.current = true;
        const result = isSignedIn() ? await loadUserList(name, { shouldLoadMore: isNextPage }) : {};
        isBusy.current = false;
        if (isLatest())
          setState((previous) => (result.hasFailed ? { ...result, hasMore: previous.hasMore } : result));
        return !result.hasFailed;
      };
      // Guests' lists are on the device, so there's nothing to retry.
      if (!isSignedIn()) await attemptLoad();
      else if (isNextPage) await loadNextPageWithRetry(attemptLoad, isLatest, navigation);
      else await loadWithRetry(attemptLoad, isLatest);
      isBusy.current = false;
    },
    [name, navigation, loadTracker],
  );
  const load = useCallback(() => {
    titlesAtLastRequest.current = undefined;
    return loadTitles({ isNextPage: false });
  }, [loadTitles]);
  const loadMore = useCallback(() => {
    if (!state.hasMore || isBusy.current || titlesAtLastRequest.current === titles) return;
    titlesAtLastRequest.current = titles;
    void loadTitles({ isNextPage: true });
  }, [state, titles, loadTitles]);
  // If the user has hidden all titles loaded so far, load more automatically, because there is nothing to scroll.
  const needsMore = titles.length === 0 && !state.hasFailed;
  useEffect(() => {
    if (needsMore) loadMore();
  }, [needsMore, loadMore]);
  return { ...state, titles, load, loadMore };
}
