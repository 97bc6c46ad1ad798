import { useCallback, useLayoutEffect, useRef } from 'react';

/**
 * Answers with one and the same function, which does what the newest one would. A recycled row can hand it to its
 * buttons, which then need no new drawing for its next title.
 */
export function useSameFunction<Input extends unknown[], Output>(run: (...input: Input) => Output) {
  const latest = useRef(run);
  useLayoutEffect(() => {
    latest.current = run;
  });
  return useCallback((...input: Input) => latest.current(...input), []);
}
