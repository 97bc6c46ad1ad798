import { useCallback, useLayoutEffect, useRef } from 'react';

/**
 * Returns a stable function that always runs the latest `run`. Recycled rows can pass it to their buttons without
 * re-rendering them for the next title.
 */
export function useStableCallback<Input extends unknown[], Output>(run: (...input: Input) => Output) {
  const latest = useRef(run);
  useLayoutEffect(() => {
    latest.current = run;
  });
  return useCallback((...input: Input) => latest.current(...input), []);
}
