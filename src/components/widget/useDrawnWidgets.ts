import { startTransition, useCallback, useEffect, useMemo, useRef, useState } from 'react';

/** As many as fit on a phone's screen. */
const IN_SIGHT = 3;
const MORE = 2;

/**
 * Returns the widgets of a tab to render: `first` of them to begin with, and two more for each call of `drawMore`.
 * Those in view render at once. The others follow one by one, in transitions that neither delay the page nor disturb
 * scrolling.
 */
export function useDrawnWidgets<Entry>(widgets: readonly Entry[], first: number) {
  const [count, setCount] = useState(IN_SIGHT);
  const due = useRef(first);
  const drawNext = useCallback(() => {
    if (count < Math.min(due.current, widgets.length)) startTransition(() => setCount(count + 1));
  }, [count, widgets.length]);
  useEffect(drawNext, [drawNext]);

  const drawMore = useCallback(() => {
    // Every scroll event asks again while the due widgets are still rendering.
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
