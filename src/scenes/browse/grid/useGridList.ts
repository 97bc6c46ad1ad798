import { useEffect, useRef, useState } from 'react';
import { loadNextPageWithRetry } from '@/components/page/loadNextPageWithRetry';
import { usePageLoad } from '@/components/page/usePageLoad';
import { useAppNavigation } from '@/utils/appNavigation';
import { showErrorMessage } from '@/utils/flashMessages';
import { fetchFirstEntries, type EntryPage } from '@/utils/pagedLists';
import { createRunTracker } from '@/utils/runTracker';

export type GridStatus = 'waiting' | 'ready' | 'failed';

type GridListOptions<Entry> = {
  /** Resolves with undefined if the server didn't return a list. */
  fetchEntries: (wish: { limit: number; page?: number }) => Promise<EntryPage<Entry> | undefined>;
  limit: number;
  /** How many more entries to load when the user nears the end of the list. */
  step?: number;
  /** The list reloads when this changes. */
  reloadKey?: string;
  onAsk?: () => void;
};

type GridList<Entry> = {
  status: GridStatus;
  entries: readonly Entry[];
  isComplete?: boolean;
};

/** Loads the entries of a grid. To get more of them, it requests a longer list. */
export function useGridList<Entry extends object>({
  fetchEntries,
  limit: first,
  step = 0,
  reloadKey,
  onAsk,
}: GridListOptions<Entry>) {
  const navigation = useAppNavigation();
  const [{ status, entries, isComplete }, setList] = useState<GridList<Entry>>({
    status: 'waiting',
    entries: [],
  });
  const [isGrowing, setIsGrowing] = useState(false);
  const [loads] = useState(createRunTracker);
  const limit = useRef(first);

  /** Returns whether the list has loaded. Outdated responses are ignored, and don't count as failures. */
  async function load(isNewest: () => boolean, lengthSoFar = 0): Promise<boolean> {
    const answer = await fetchFirstEntries(limit.current, fetchEntries);
    if (!isNewest()) return true;
    setIsGrowing(false);
    if (!answer) return false;
    const { entries: loaded, nextPage } = answer;
    // A list that doesn't get longer has ended, whatever the server says.
    const isComplete = nextPage === 0 || loaded.length <= lengthSoFar;
    setList({ status: 'ready', entries: loaded, isComplete });
    return true;
  }
  const begin = async () => {
    setList({ status: 'waiting', entries: [] });
    onAsk?.();
    if (!(await load(loads.begin()))) setList({ status: 'failed', entries: [] });
  };
  usePageLoad(begin, reloadKey);
  useEffect(() => loads.end, [loads]);

  return {
    status,
    entries,
    isGrowing,
    tryAgain: begin,
    async refresh() {
      // Keep the current entries instead of replacing them with an error.
      if (!(await load(loads.begin())) && navigation.isFocused())
        showErrorMessage('The list could not be loaded. Please try again.');
    },
    async loadMore() {
      if (!step || isGrowing || isComplete || status !== 'ready') return;
      limit.current = Math.max(limit.current, entries.length) + step;
      setIsGrowing(true);
      onAsk?.();
      const isNewest = loads.begin();
      const growOnce = () => load(isNewest, entries.length);
      await loadNextPageWithRetry(growOnce, isNewest, navigation);
      if (isNewest()) setIsGrowing(false);
    },
  };
}
