import { useCallback, useRef } from 'react';

/** Returns a function that runs a task, unless the previous one is still running, for example after a double tap. */
export function useRunUnlessBusy(): (task: () => Promise<void>) => Promise<void> {
  const isBusy = useRef(false);
  return useCallback(async (task) => {
    if (isBusy.current) return;
    isBusy.current = true;
    await task().finally(() => (isBusy.current = false));
  }, []);
}
