import { startTransition, useCallback, useEffect, useMemo, useState } from 'react';

/** As many as a phone shows. */
const IN_SIGHT = 3;
const MORE = 2;

/**
 * The widgets of a tab that are drawn: `first` of them to begin with, and two more whenever `drawMore` is called. Those
 * in sight come at once. The others are drawn bit by bit, so that nobody waits for them or feels them while scrolling.
 */
export function useDrawnWidgets<Entry>(widgets: readonly Entry[], first: number) {
  const [count, setCount] = useState(IN_SIGHT);
  useEffect(() => startTransition(() => setCount((now) => Math.max(now, first))), [first]);

  const drawMore = useCallback(
    () => startTransition(() => setCount((now) => (now < widgets.length ? now + MORE : now))),
    [widgets.length],
  );
  return { drawn: useMemo(() => widgets.slice(0, count), [widgets, count]), drawMore };
}
