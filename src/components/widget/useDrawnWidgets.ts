import { startTransition, useCallback, useEffect, useMemo, useRef, useState } from 'react';

/** As many as a phone shows. */
const IN_SIGHT = 3;
const MORE = 2;

/**
 * The widgets of a tab that are drawn: `first` of them to begin with, and two more whenever `drawMore` is called. Those
 * in sight come at once. The others are drawn one by one, so that nobody waits for them or feels them while scrolling.
 */
export function useDrawnWidgets<Entry>(widgets: readonly Entry[], first: number) {
  const [count, setCount] = useState(IN_SIGHT);
  const due = useRef(first);
  const drawNext = useCallback(() => {
    if (count < Math.min(due.current, widgets.length)) startTransition(() => setCount(count + 1));
  }, [count, widgets.length]);
  useEffect(drawNext, [drawNext]);

  const drawMore = useCallback(() => {
    // Every scroll event asks anew while those that are due are on their way.
    if (count < due.current) return;
    due.current = count + MORE;
    drawNext();
  }, [count, drawNext]);
  return {
    drawn: useMemo(() => widgets.slice(0, count), [widgets, count]),
    areFirstDrawn: count >= Math.min(first, widgets.length),
    drawMore,
  };
}
