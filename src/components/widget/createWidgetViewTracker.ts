export type VerticalRange = { y: number; height: number };

/** In milliseconds. */
const MIN_VIEW_TIME = 2000;

/** Whether less than one screenful is left to scroll. */
export const isNearEnd = (viewport: VerticalRange, contentHeight: number): boolean =>
  contentHeight - (viewport.y + viewport.height) < viewport.height;

/**
 * Whether the list is scrolled to its end, or too short to scroll. Layout sizes may be off by a fraction of a point. A
 * bounce past the end doesn't count.
 */
export const isAtEnd = (viewport: VerticalRange, contentHeight: number): boolean =>
  contentHeight <= viewport.height || Math.abs(contentHeight - (viewport.y + viewport.height)) < 1;

const isInView = (widget: VerticalRange, viewport: VerticalRange, minVisibleFraction: number) => {
  const visibleHeight =
    Math.min(widget.y + widget.height, viewport.y + viewport.height) - Math.max(widget.y, viewport.y);
  return widget.height > 0 && visibleHeight >= widget.height * minVisibleFraction;
};

/**
 * Reports which widgets the user is looking at. A widget counts once at least `minVisibleFraction` of it has been
 * visible for two seconds. Call the returned function whenever the widgets or the viewport move, and when another page
 * covers them.
 */
export function createWidgetViewTracker(
  minVisibleFraction: number,
  onChange: (viewedIndexes: number[]) => void,
) {
  /** The call in which each visible widget came into view, by the widget's index. */
  const visibleSince = new Map<number, object>();
  const viewed = new Set<number>();
  const notify = () => onChange([...viewed].sort((a, b) => a - b));

  return (
    widgetPositions: readonly (VerticalRange | undefined)[],
    viewport: VerticalRange | 'covered',
  ): void => {
    if (viewport === 'covered') {
      // Widgets that weren't viewed for long enough start over when the user returns.
      for (const index of visibleSince.keys()) if (!viewed.has(index)) visibleSince.delete(index);
      return;
    }
    const currentCall = {};
    const newlyVisible: number[] = [];
    let hasLostViewedWidget = false;
    widgetPositions.forEach((widget, index) => {
      const isVisible = !!widget && isInView(widget, viewport, minVisibleFraction);
      if (isVisible && !visibleSince.has(index)) {
        visibleSince.set(index, currentCall);
        newlyVisible.push(index);
      } else if (!isVisible && visibleSince.delete(index)) {
        hasLostViewedWidget = viewed.delete(index) || hasLostViewedWidget;
      }
    });
    if (hasLostViewedWidget) notify();
    if (newlyVisible.length === 0) return;
    setTimeout(() => {
      const stillVisible = newlyVisible.filter((index) => visibleSince.get(index) === currentCall);
      stillVisible.forEach((index) => viewed.add(index));
      if (stillVisible.length > 0) notify();
    }, MIN_VIEW_TIME);
  };
}
