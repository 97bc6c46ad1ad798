import { useRef, useState } from 'react';
import { useWhenConnected } from '@/platform/whenConnected';
import { newestRun } from '@/utils/newestRun';

export type GridStatus = 'waiting' | 'ready' | 'failed';

type GridWish<Entry> = {
  /** Asks for so many entries from the beginning, and answers with nothing when the server has not told. */
  ask: (limit: number) => Promise<readonly Entry[] | undefined>;
  limit: number;
  /** By how much the list grows when somebody comes near its end. */
  step?: number;
  /** Another reason calls for another list. */
  reason?: string;
  onAsk?: () => void;
};

/** The entries of a grid. It goes on by asking for a longer list. */
export function useGridList<Entry>({ ask, limit: first, step = 0, reason, onAsk }: GridWish<Entry>) {
  const [{ status, entries }, setList] = useState<{ status: GridStatus; entries: readonly Entry[] }>({
    status: 'waiting',
    entries: [],
  });
  const [isGrowing, setIsGrowing] = useState(false);
  const [loads] = useState(newestRun);
  const limit = useRef(first);

  async function load() {
    const isNewest = loads.begin();
    const loaded = await ask(limit.current);
    if (!isNewest()) return;
    setIsGrowing(false);
    // Entries that are there already are better than an error in their place.
    setList((list) => {
      if (loaded) return { status: 'ready', entries: loaded };
      return list.entries.length ? list : { status: 'failed', entries: [] };
    });
  }
  const begin = () => {
    setList({ status: 'waiting', entries: [] });
    onAsk?.();
    void load();
  };
  useWhenConnected(begin, reason);

  return {
    status,
    entries,
    isGrowing,
    tryAgain: begin,
    refresh: () => void load(),
    loadMore() {
      if (!step || isGrowing || status !== 'ready') return;
      limit.current += step;
      setIsGrowing(true);
      onAsk?.();
      void load();
    },
  };
}
