import { useEffect, useRef, useState } from 'react';
import { bringNextPage } from '@/components/page/bringNextPage';
import { usePageLoad } from '@/components/page/usePageLoad';
import { useAppNavigation } from '@/utils/appNavigation';
import { showErrorMessage } from '@/utils/flashMessages';
import { firstEntries, type EntryPage } from '@/utils/growingLists';
import { newestRun } from '@/utils/newestRun';

export type GridStatus = 'waiting' | 'ready' | 'failed';

type GridWish<Entry> = {
  /** Resolves with undefined if the server didn't return a list. */
  ask: (wish: { limit: number; page?: number }) => Promise<EntryPage<Entry> | undefined>;
  limit: number;
  /** How many more entries to load when the user nears the end of the list. */
  step?: number;
  /** The list reloads when this changes. */
  reason?: string;
  onAsk?: () => void;
};

type GridList<Entry> = {
  status: GridStatus;
  entries: readonly Entry[];
  isWhole?: boolean;
};

/** Loads the entries of a grid. To get more of them, it requests a longer list. */
export function useGridList<Entry extends object>({
  ask,
  limit: first,
  step = 0,
  reason,
  onAsk,
}: GridWish<Entry>) {
  const navigation = useAppNavigation();
  const [{ status, entries, isWhole }, setList] = useState<GridList<Entry>>({
    status: 'waiting',
    entries: [],
  });
  const [isGrowing, setIsGrowing] = useState(false);
  const [loads] = useState(newestRun);
  const limit = useRef(first);

  /** Returns whether the list has loaded. Outdated responses are ignored, and don't count as failures. */
  async function load(isNewest: () => boolean, lengthSoFar = 0): Promise<boolean> {
    const answer = await firstEntries(limit.current, ask);
    if (!isNewest()) return true;
    setIsGrowing(false);
    if (!answer) return false;
    const { entries: loaded, nextPage } = answer;
    // A list that doesn't get longer has ended, whatever the server says.
    const isWhole = nextPage === 0 || loaded.length <= lengthSoFar;
    setList({ status: 'ready', entries: loaded, isWhole });
    return true;
  }
  const begin = async () => {
    setList({ status: 'waiting', entries: [] });
    onAsk?.();
    if (!(await load(loads.begin()))) setList({ status: 'failed', entries: [] });
  };
  usePageLoad(begin, reason);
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
      if (!step || isGrowing || isWhole || status !== 'ready') return;
      limit.current = Math.max(limit.current, entries.length) + step;
      setIsGrowing(true);
      onAsk?.();
      const isNewest = loads.begin();
      const growOnce = () => load(isNewest, entries.length);
      await bringNextPage(growOnce, isNewest, navigation);
      if (isNewest()) setIsGrowing(false);
    },
  };
}
