import type { WindowPlace } from './useWindowPlace';

/** A view counts when its whole height shows and its right edge does; the left one may lie outside. */
export function isWhollyInside(
  { x, y, width, height }: WindowPlace,
  window: { width: number; height: number },
): boolean {
  const bottom = y + height;
  const right = x + width;
  return bottom !== 0 && y >= 0 && bottom <= window.height && right > 0 && right <= window.width;
}
