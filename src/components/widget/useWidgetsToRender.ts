import { startTransition, useCallback, useEffect, useMemo, useRef, useState } from 'react';

/** As many as fit on a phone's screen. */
const INITIAL_COUNT = 3;
const BATCH_SIZE = 2;

/**
 * Returns the widgets that a page should render: `firstBatchSize` of them at first, and two more each time `renderMore`
 * is called. The first three render immediately. The others follow one by one, in transitions that neither delay the
 * page nor disturb scrolling.
 */
export function useWidgetsToRender<Widget>(widgets: readonly Widget[], firstBatchSize: number) {
  const [count, setCount] = useState(INITIAL_COUNT);
  const targetCount = useRef(firstBatchSize);
  const renderNextWidget = useCallback(() => {
    if (count < Math.min(targetCount.current, widgets.length)) startTransition(() => setCount(count + 1));
  }, [count, widgets.length]);
  useEffect(renderNextWidget, [renderNextWidget]);

  const renderMore = useCallback(() => {
    // Scroll events call this repeatedly while the previous batch is still rendering.
    if (count < targetCount.current) return;
    targetCount.current = count + BATCH_SIZE;
    renderNextWidget();
  }, [count, renderNextWidget]);
  return {
    renderedWidgets: useMemo(() => widgets.slice(0, count), [widgets, count]),
    isFirstBatchRendered: count >= Math.min(firstBatchSize, widgets.length),
    renderMore,
  };
}
