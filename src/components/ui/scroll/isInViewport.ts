import type { WindowRect } from './useWindowRectListener';

/** Whether the view's full height and its right edge are in the viewport. Its left edge may be outside. */
export function isInViewport(
  { x, y, width, height }: WindowRect,
  window: { width: number; height: number },
): boolean {
  const bottom = y + height;
  const right = x + width;
  // Hidden views are measured as all zeros.
  return bottom !== 0 && y >= 0 && bottom <= window.height && right > 0 && right <= window.width;
}
