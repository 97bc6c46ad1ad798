type PullListener = { onPull(distance: number): void; onRelease(distance: number): void };

type Point = { clientX: number; clientY: number };

/** The list moves half as far as the finger or mouse, as on a phone. */
const RESISTANCE = 0.5;
/** Pixels that a shaky press may move without counting as a pull. */
const DRAG_TOLERANCE = 6;
/** A wheel has no release event. It counts as released after resting for this many milliseconds. */
const WHEEL_RELEASE_DELAY = 180;

/** Reports when the scroll view in `frame` is pulled down beyond its top. Returns the function that stops this. */
export function watchPull(frame: HTMLElement, { onPull, onRelease }: PullListener): () => void {
  const isAtTop = () => (frame.firstElementChild?.scrollTop ?? 0) <= 0;
  let distance = 0;
  let from: Point | undefined;

  const pullTo = (way: number) => {
    distance = Math.max(0, way - DRAG_TOLERANCE) * RESISTANCE;
    onPull(distance);
  };
  const release = () => {
    from = undefined;
    if (distance === 0) return;
    onRelease(distance);
    distance = 0;
  };
  const start = ({ clientX, clientY }: Point) => {
    from = isAtTop() ? { clientX, clientY } : undefined;
  };
  const move = ({ clientX, clientY }: Point, event: Event) => {
    if (!from) return;
    const way = clientY - from.clientY;
    const aside = Math.abs(clientX - from.clientX);
    // Browsers also send move events for a resting mouse when the page under it changes.
    if (way === 0 && aside === 0) return;
    if (distance === 0 && way <= aside) {
      // Upwards or sideways means scrolling.
      from = undefined;
      return;
    }
    // Needed from the first move on. Once the browser has started to scroll, it cancels our touch events.
    if (event.cancelable) event.preventDefault();
    pullTo(way);
  };

  let wasPulledByMouse = false;
  const touchStart = (event: TouchEvent) => start(event.touches[0]);
  const touchMove = (event: TouchEvent) => move(event.touches[0], event);
  const mouseDown = (event: MouseEvent) => {
    wasPulledByMouse = false;
    if (event.button === 0) start(event);
  };
  const mouseMove = (event: MouseEvent) => {
    move(event, event);
    wasPulledByMouse ||= distance > 0;
  };
  const ignoreAfterPull = (event: MouseEvent) => {
    if (!wasPulledByMouse) return;
    event.preventDefault();
    event.stopPropagation();
  };

  let wheelTimer: ReturnType<typeof setTimeout> | undefined;
  let isWheelPull = false;
  const wheel = ({ deltaY }: WheelEvent) => {
    // A scroll that began further down only brings the list to its top.
    if (wheelTimer === undefined) isWheelPull = isAtTop() && deltaY < 0;
    clearTimeout(wheelTimer);
    wheelTimer = setTimeout(() => {
      wheelTimer = undefined;
      release();
    }, WHEEL_RELEASE_DELAY);
    if (isWheelPull) pullTo(distance / RESISTANCE + DRAG_TOLERANCE - deltaY);
  };

  const stop = new AbortController();
  const { signal } = stop;
  frame.addEventListener('touchstart', touchStart, { signal, passive: true });
  frame.addEventListener('touchmove', touchMove, { signal, passive: false });
  frame.addEventListener('touchend', release, { signal });
  frame.addEventListener('touchcancel', release, { signal });
  frame.addEventListener('mousedown', mouseDown, { signal });
  window.addEventListener('mousemove', mouseMove, { signal });
  window.addEventListener('mouseup', release, { signal });
  frame.addEventListener('click', ignoreAfterPull, { signal, capture: true });
  frame.addEventListener('wheel', wheel, { signal, passive: true });
  return () => {
    stop.abort();
    clearTimeout(wheelTimer);
  };
}
