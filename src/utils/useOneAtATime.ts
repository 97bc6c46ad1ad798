import { useCallback, useRef } from 'react';

/** Runs what a press begins. A second press can come before the page shows that it is busy, and does nothing. */
export function useOneAtATime(): (work: () => Promise<void>) => Promise<void> {
  const isBusy = useRef(false);
  return useCallback(async (work) => {
    if (isBusy.current) return;
    isBusy.current = true;
    await work().finally(() => (isBusy.current = false));
  }, []);
}
