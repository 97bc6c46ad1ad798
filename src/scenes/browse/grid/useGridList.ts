import { useEffect, useRef, useState } from 'react';
import { loadNextPageWithRetry } from '@/components/page/loadNextPageWithRetry';
import { usePageLoad } from '@/components/page/usePageLoad';
import type { LoadStatus } from '@/platform/useLoad';
import { useAppNavigation } from '@/utils/appNavigation';
import { showErrorMessage } from '@/utils/flashMessages';
import { fetchFirstEntries, type EntryPage } from '@/utils/pagedLists';
import { createTaskTracker } from '@/utils/taskTracker';

type GridListOptions<Entry> = {
  /** Resolves with undefined if the server didn't return a list. */
  fetchEntries: (paging: { limit: number; page?: number }) => Promise<EntryPage<Entry> | undefined>;
  limit: number;
  /** How many more entries to load when the user nears the end of the list. None by default. */
  step?: number;
  reloadKey?: string;
  /** Called before the list loads or loads more entries, but not when the user pulls to refresh. */
  onRequest?: () => void;
};

type GridList<Entry> = {
  status: LoadStatus;
  entries: readonly Entry[];
  isComplete?: boolean;
};

/** Loads the entries of a grid or a plain list. To load more, it requests a longer list. */
export function useGridList<Entry extends object>({
  fetchEntries,
  limit: initialLimit,
  step = 0,
  reloadKey,
  onRequest,
}: GridListOptions<Entry>) {
  const navigation = useAppNavigation();
  const [{ status, entries, isComplete }, setList] = useState<GridList<Entry>>({
    status: 'loading',
    entries: [],
  });
  const [isLoadingMore, setIsLoadingMore] = useState(false);
  const [loadTracker] = useState(createTaskTracker);
  const limit = useRef(initialLimit);

  /** Ignores outdated responses. Returns false if the latest request failed. */
  async function load(isLatest: () => boolean, previousLength = 0): Promise<boolean> {
    const response = await fetchFirstEntries(limit.current, fetchEntries);
    if (!isLatest()) return true;
    setIsLoadingMore(false);
    if (!response) return false;
    const { entries: loadedEntries, nextPage } = response;
    setList({
      status: 'loaded',
      entries: loadedEntries,
      // If the list hasn't got any longer, it's complete, even if the server announces another page.
      isComplete: nextPage === 0 || loadedEntries.length <= previousLength,
    });
    return true;
  }
  const reload = async () => {
    setList({ status: 'loading', entries: [] });
    onRequest?.();
    if (!(await load(loadTracker.start()))) setList({ status: 'failed', entries: [] });
  };
  usePageLoad(reload, reloadKey);
  useEffect(() => loadTracker.cancel, [loadTracker]);

  return {
    status,
    entries,
    isLoadingMore,
    tryAgain: reload,
    async refresh() {
      // If the request fails, keep the current entries instead of replacing them with an error.
      if (!(await load(loadTracker.start())) && navigation.isFocused())
        showErrorMessage('The list could not be loaded. Please try again.');
    },
    async loadMore() {
      if (!step || isLoadingMore || isComplete || status !== 'loaded') return;
      limit.current = Math.max(limit.current, entries.length) + step;
      setIsLoadingMore(true);
      onRequest?.();
      const isLatest = loadTracker.start();
      const loadLongerList = () => load(isLatest, entries.length);
      await loadNextPageWithRetry(loadLongerList, isLatest, navigation);
      if (isLatest()) setIsLoadingMore(false);
    },
  };
}
