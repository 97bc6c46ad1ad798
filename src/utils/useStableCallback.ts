import { useCallback, useLayoutEffect, useRef } from 'react';

/**
 * Returns a stable function that runs the latest `callback`. Recycled rows can pass it to their buttons without
 * re-rendering them for the next title.
 */
export function useStableCallback<Input extends unknown[], Output>(callback: (...args: Input) => Output) {
  const latest = useRef(callback);
  useLayoutEffect(() => {
    latest.current = callback;
  });
  return useCallback((...args: Input) => latest.current(...args), []);
}
