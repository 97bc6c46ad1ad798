import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { isSignedIn } from '@/account/currentUser';
import type { TitleRecord } from '@/constants/records';
import { loadNextPageWithRetry } from '@/components/page/loadNextPageWithRetry';
import { waitForAppState } from '@/context-store/restoreAppState';
import { useContextStore } from '@/context-store/StoreProvider';
import { loadWithRetry } from '@/platform/retry';
import type { RootState } from '@/store/rootReducers';
import { getUserData } from '@/store/selectors';
import { loadUserList, without, type LoadedList, type UserListName } from '@/account/titles/userLists';
import { useAppNavigation } from '@/utils/appNavigation';
import { createRunTracker } from '@/utils/runTracker';

export type UserListState = LoadedList & {
  titles: TitleRecord[];
  isLoading?: boolean;
  isLoadingMore?: boolean;
  load(): Promise<void>;
  loadMore(): void;
};

const hiddenTitles = (state: RootState) => getUserData(state).hiddenMoviesOrShows;

/** Returns one of the user's lists from the stores, so that changes anywhere in the app show here at once. */
function useTitles(name: UserListName): TitleRecord[] {
  const watchlist = useContextStore((state) => state.watchlist.data);
  const liked = useSelector((state: RootState) => getUserData(state).likedMoviesOrShows);
  const hidden = useSelector(hiddenTitles);
  return useMemo(
    () => (name === 'hidden' ? hidden : without({ watchlist, liked }[name], hidden)),
    [name, watchlist, liked, hidden],
  );
}

/** Guests' lists are stored on the device. Those of signed-in users come from the server. */
export function useUserList(name: UserListName): UserListState {
  const titles = useTitles(name);
  const [state, setState] = useState<Omit<UserListState, 'titles' | 'load' | 'loadMore'>>({
    isLoading: true,
  });
  const isBusy = useRef(false);
  /**
   * The titles after which more have already been requested, even if that failed. Lists report their end repeatedly.
   */
  const askedBeyond = useRef<TitleRecord[]>(undefined);
  const navigation = useAppNavigation();
  const [runs] = useState(createRunTracker);
  useEffect(() => runs.end, [runs]);

  const run = useCallback(
    async (more: boolean) => {
      if (isBusy.current) return;
      isBusy.current = true;
      setState((old) => ({ ...old, [more ? 'isLoadingMore' : 'isLoading']: true }));
      await waitForAppState();
      const isNewest = runs.begin();
      const ask = async () => {
        isBusy.current = true;
        const loaded = isSignedIn() ? await loadUserList(name, more) : {};
        isBusy.current = false;
        if (isNewest()) setState((old) => (loaded.hasFailed ? { ...loaded, hasMore: old.hasMore } : loaded));
        return !loaded.hasFailed;
      };
      // Guests' lists need no connection.
      if (!isSignedIn()) await ask();
      else if (more) await loadNextPageWithRetry(ask, isNewest, navigation);
      else await loadWithRetry(ask, isNewest);
      isBusy.current = false;
    },
    [name, navigation, runs],
  );
  const load = useCallback(() => {
    askedBeyond.current = undefined;
    return run(false);
  }, [run]);
  const loadMore = useCallback(() => {
    if (!state.hasMore || isBusy.current || askedBeyond.current === titles) return;
    askedBeyond.current = titles;
    void run(true);
  }, [state, titles, run]);
  // All titles so far may be hidden. Without any rows, the user can't scroll to load more.
  const needsMore = titles.length === 0 && !state.hasFailed;
  useEffect(() => {
    if (needsMore) loadMore();
  }, [needsMore, loadMore]);
  return { ...state, titles, load, loadMore };
}
