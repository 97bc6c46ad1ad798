import { useCallback, useRef } from 'react';

/** Runs what a press starts. Ignores further presses until it's done: they may come before the page looks busy. */
export function useOneAtATime(): (work: () => Promise<void>) => Promise<void> {
  const isBusy = useRef(false);
  return useCallback(async (work) => {
    if (isBusy.current) return;
    isBusy.current = true;
    await work().finally(() => (isBusy.current = false));
  }, []);
}
