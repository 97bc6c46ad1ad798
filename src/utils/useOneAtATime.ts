import { useCallback, useRef } from 'react';

/** Returns a function that runs a task. Until it's done, further calls do nothing, such as those from a double tap. */
export function useOneAtATime(): (task: () => Promise<void>) => Promise<void> {
  const isBusy = useRef(false);
  return useCallback(async (task) => {
    if (isBusy.current) return;
    isBusy.current = true;
    await task().finally(() => (isBusy.current = false));
  }, []);
}
