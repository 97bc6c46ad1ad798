import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { isSignedIn } from '@/account/currentUser';
import type { TitleRecord } from '@/constants/records';
import { appStateRestored } from '@/context-store/restoreAppState';
import { useContextStore } from '@/context-store/StoreProvider';
import { whenConnected } from '@/platform/whenConnected';
import type { RootState } from '@/store/rootReducers';
import { getUserData } from '@/store/selectors';
import { loadOwnList, without, type LoadedList, type OwnListName } from '@/account/titles/ownLists';

export type OwnListState = LoadedList & {
  titles: TitleRecord[];
  isLoading?: boolean;
  isLoadingMore?: boolean;
  load(): Promise<void>;
  loadMore(): void;
};

const hiddenTitles = (state: RootState) => getUserData(state).hiddenMoviesOrShows;

/** One of the person's lists as the stores have it, so that whatever the app does to a title shows here at once. */
function useTitles(name: OwnListName): TitleRecord[] {
  const watchlist = useContextStore((state) => state.watchlist.data);
  const liked = useSelector((state: RootState) => getUserData(state).likedMoviesOrShows);
  const hidden = useSelector(hiddenTitles);
  return useMemo(
    () => (name === 'hidden' ? hidden : without({ watchlist, liked }[name], hidden)),
    [name, watchlist, liked, hidden],
  );
}

/** A guest's lists live on the device; those of everybody else are the server's. */
export function useOwnList(name: OwnListName): OwnListState {
  const titles = useTitles(name);
  const [state, setState] = useState<Omit<OwnListState, 'titles' | 'load' | 'loadMore'>>({ isLoading: true });
  const isBusy = useRef(false);

  const run = useCallback(
    async (more: boolean) => {
      if (isBusy.current) return;
      isBusy.current = true;
      setState((old) => ({ ...old, [more ? 'isLoadingMore' : 'isLoading']: true }));
      await appStateRestored();
      // Without a connection the list waits for one, and then also shows what could not be changed meanwhile.
      if (isSignedIn()) await new Promise<void>(whenConnected);
      const loaded = isSignedIn() ? await loadOwnList(name, more) : {};
      isBusy.current = false;
      setState((old) => (loaded.hasFailed ? { ...loaded, hasMore: old.hasMore } : loaded));
    },
    [name],
  );
  const load = useCallback(() => run(false), [run]);
  const loadMore = () => {
    if (state.hasMore) void run(true);
  };
  // All titles so far may be hidden ones, and without a row nobody can scroll on to the others.
  const needsMore = titles.length === 0 && state.hasMore && !state.hasFailed;
  useEffect(() => {
    if (needsMore) void run(true);
  }, [needsMore, state, run]);
  return { ...state, titles, load, loadMore };
}
