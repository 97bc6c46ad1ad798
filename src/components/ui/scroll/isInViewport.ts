import type { WindowRect } from './useWindowRectListener';

/** Whether the window shows the view's whole height and its right edge. The left edge may be outside. */
export function isInViewport(
  { x, y, width, height }: WindowRect,
  window: { width: number; height: number },
): boolean {
  const bottom = y + height;
  const right = x + width;
  // Hidden views are measured as all zeros.
  return bottom !== 0 && y >= 0 && bottom <= window.height && right > 0 && right <= window.width;
}
