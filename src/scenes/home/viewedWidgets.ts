export type Place = { y: number; height: number };

const HALF = 0.5;
const LONG_ENOUGH = 2000;

/** Whether less than one more screen lies below what is shown. */
export const isEndNear = (view: Place, contentHeight: number): boolean =>
  contentHeight - (view.y + view.height) < view.height;

const isInView = (widget: Place, view: Place) => {
  const seen = Math.min(widget.y + widget.height, view.y + view.height) - Math.max(widget.y, view.y);
  return widget.height > 0 && seen >= widget.height * HALF;
};

/** Tells which widgets somebody looks at: at least one half of them, for two seconds. */
export function viewedWidgets(onChange: (viewed: number[]) => void) {
  const timers = new Map<number, ReturnType<typeof setTimeout>>();
  const viewed = new Set<number>();
  const report = () => onChange([...viewed].sort((a, b) => a - b));

  return (widgets: readonly (Place | undefined)[], view: Place): void => {
    let hasLost = false;
    widgets.forEach((widget, index) => {
      const isSeen = !!widget && isInView(widget, view);
      if (isSeen && !timers.has(index)) {
        const timer = setTimeout(() => {
          viewed.add(index);
          report();
        }, LONG_ENOUGH);
        timers.set(index, timer);
      } else if (!isSeen && timers.has(index)) {
        clearTimeout(timers.get(index));
        timers.delete(index);
        hasLost = viewed.delete(index) || hasLost;
      }
    });
    if (hasLost) report();
  };
}
