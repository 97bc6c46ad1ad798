type PullHandlers = { onPull(distance: number): void; onRelease(distance: number): void };

type Point = { clientX: number; clientY: number };

/** The list moves half as far as the finger or mouse, as on a phone. */
const RESISTANCE = 0.5;
/** How far a press may move before it becomes a pull, in pixels. */
const DRAG_TOLERANCE = 6;
/** Browsers don't report the end of wheel scrolling, so a pull ends after this many milliseconds without an event. */
const WHEEL_RELEASE_DELAY = 180;

/** Reports when the user pulls the scroll view in `frame` down beyond its top. Returns a function to unsubscribe. */
export function detectPull(frame: HTMLElement, { onPull, onRelease }: PullHandlers): () => void {
  const isAtTop = () => (frame.firstElementChild?.scrollTop ?? 0) <= 0;
  let pullDistance = 0;
  let startPoint: Point | undefined;

  const updatePull = (dragDistance: number) => {
    pullDistance = Math.max(0, dragDistance - DRAG_TOLERANCE) * RESISTANCE;
    onPull(pullDistance);
  };
  const release = () => {
    startPoint = undefined;
    if (pullDistance === 0) return;
    onRelease(pullDistance);
    pullDistance = 0;
  };
  const startPull = ({ clientX, clientY }: Point) => {
    startPoint = isAtTop() ? { clientX, clientY } : undefined;
  };
  const continuePull = ({ clientX, clientY }: Point, event: Event) => {
    if (!startPoint) return;
    const dragDistance = clientY - startPoint.clientY;
    const horizontalDistance = Math.abs(clientX - startPoint.clientX);
    // Browsers also send move events if the page changes under a mouse that doesn't move.
    if (dragDistance === 0 && horizontalDistance === 0) return;
    if (pullDistance === 0 && dragDistance <= horizontalDistance) {
      // The user is scrolling up or sideways instead.
      startPoint = undefined;
      return;
    }
    // Prevent scrolling from the first move on. Once the browser scrolls, it cancels the touch events.
    if (event.cancelable) event.preventDefault();
    updatePull(dragDistance);
  };

  let wasPulledByMouse = false;
  const handleTouchStart = (event: TouchEvent) => startPull(event.touches[0]);
  const handleTouchMove = (event: TouchEvent) => continuePull(event.touches[0], event);
  const handleMouseDown = (event: MouseEvent) => {
    wasPulledByMouse = false;
    if (event.button === 0) startPull(event);
  };
  const handleMouseMove = (event: MouseEvent) => {
    continuePull(event, event);
    wasPulledByMouse ||= pullDistance > 0;
  };
  const ignoreClickAfterPull = (event: MouseEvent) => {
    if (!wasPulledByMouse) return;
    event.preventDefault();
    event.stopPropagation();
  };

  let wheelTimer: ReturnType<typeof setTimeout> | undefined;
  let isWheelPull = false;
  const handleWheel = ({ deltaY }: WheelEvent) => {
    // A scroll that began further down stops at the top of the list, and doesn't become a pull.
    if (wheelTimer === undefined) isWheelPull = isAtTop() && deltaY < 0;
    clearTimeout(wheelTimer);
    wheelTimer = setTimeout(() => {
      wheelTimer = undefined;
      release();
    }, WHEEL_RELEASE_DELAY);
    // `updatePull` expects the total drag distance, but wheel events only report the latest change.
    if (isWheelPull) updatePull(pullDistance / RESISTANCE + DRAG_TOLERANCE - deltaY);
  };

  const abortController = new AbortController();
  const { signal } = abortController;
  frame.addEventListener('touchstart', handleTouchStart, { signal, passive: true });
  frame.addEventListener('touchmove', handleTouchMove, { signal, passive: false });
  frame.addEventListener('touchend', release, { signal });
  frame.addEventListener('touchcancel', release, { signal });
  frame.addEventListener('mousedown', handleMouseDown, { signal });
  window.addEventListener('mousemove', handleMouseMove, { signal });
  window.addEventListener('mouseup', release, { signal });
  frame.addEventListener('click', ignoreClickAfterPull, { signal, capture: true });
  frame.addEventListener('wheel', handleWheel, { signal, passive: true });
  return () => {
    abortController.abort();
    clearTimeout(wheelTimer);
  };
}
