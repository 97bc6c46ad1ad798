export type VerticalRange = { y: number; height: number };

const MIN_VIEW_TIME = 2000;

/** Whether less than one more screen is left below the view. */
export const isNearEnd = (view: VerticalRange, contentHeight: number): boolean =>
  contentHeight - (view.y + view.height) < view.height;

/**
 * Whether the very end is reached, which is always so for a list shorter than the screen. Layout sizes can differ by
 * fractions of a point, while a bounce goes further.
 */
export const isAtEnd = (view: VerticalRange, contentHeight: number): boolean =>
  contentHeight <= view.height || Math.abs(contentHeight - (view.y + view.height)) < 1;

const isInView = (widget: VerticalRange, view: VerticalRange, share: number) => {
  const seen = Math.min(widget.y + widget.height, view.y + view.height) - Math.max(widget.y, view.y);
  return widget.height > 0 && seen >= widget.height * share;
};

/**
 * Reports which widgets the user looks at: at least `share` of each, for two seconds. Call the returned function with
 * the positions of the widgets whenever those change, and without a view when another page covers them.
 */
export function createWidgetViewTracker(share: number, onChange: (viewed: number[]) => void) {
  /** Keyed by widget index: the call in which each widget in view was first seen. */
  const seenSince = new Map<number, object>();
  const viewed = new Set<number>();
  const report = () => onChange([...viewed].sort((a, b) => a - b));

  return (widgets: readonly (VerticalRange | undefined)[], view?: VerticalRange): void => {
    if (!view) {
      // Widgets that weren't viewed for long enough start over when the user returns.
      for (const index of seenSince.keys()) if (!viewed.has(index)) seenSince.delete(index);
      return;
    }
    const look = {};
    const arrived: number[] = [];
    let hasLost = false;
    widgets.forEach((widget, index) => {
      const isSeen = !!widget && isInView(widget, view, share);
      if (isSeen && !seenSince.has(index)) {
        seenSince.set(index, look);
        arrived.push(index);
      } else if (!isSeen && seenSince.delete(index)) {
        hasLost = viewed.delete(index) || hasLost;
      }
    });
    if (hasLost) report();
    if (arrived.length === 0) return;
    setTimeout(() => {
      const stayed = arrived.filter((index) => seenSince.get(index) === look);
      stayed.forEach((index) => viewed.add(index));
      if (stayed.length > 0) report();
    }, MIN_VIEW_TIME);
  };
}
