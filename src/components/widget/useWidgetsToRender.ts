import { startTransition, useCallback, useEffect, useMemo, useRef, useState } from 'react';

/** As many as fit on a phone's screen. */
const INITIAL_COUNT = 3;
const BATCH_SIZE = 2;

/**
 * Returns the widgets of a tab to render: `first` of them to begin with, and two more for each call of `drawMore`.
 * Those in view render at once. The others follow one by one, in transitions that neither delay the page nor disturb
 * scrolling.
 */
export function useWidgetsToRender<Entry>(widgets: readonly Entry[], first: number) {
  const [count, setCount] = useState(INITIAL_COUNT);
  const due = useRef(first);
  const drawNext = useCallback(() => {
    if (count < Math.min(due.current, widgets.length)) startTransition(() => setCount(count + 1));
  }, [count, widgets.length]);
  useEffect(drawNext, [drawNext]);

  const drawMore = useCallback(() => {
    // Every scroll event asks again while the due widgets are still rendering.
    if (count < due.current) return;
    due.current = count + BATCH_SIZE;
    drawNext();
  }, [count, drawNext]);
  return {
    drawn: useMemo(() => widgets.slice(0, count), [widgets, count]),
    areFirstDrawn: count >= Math.min(first, widgets.length),
    drawMore,
  };
}
