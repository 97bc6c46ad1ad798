import type { DragRelease } from '@/platform/Draggable';

export type Direction = 'left' | 'right' | 'up';

/** Points. A card that is released this far from its place leaves the deck. */
const MIN_SWIPE_DISTANCE = 90;
/** Seconds. A flick counts as far as it would have travelled in this time. */
const FLICK_TIME = 0.15;

/** Returns where a released card goes, or undefined if it returns to its place. No card leaves downwards. */
export function getSwipeDirection({ x, y, speedX, speedY }: DragRelease): Direction | undefined {
  const [aimX, aimY] = [x + FLICK_TIME * speedX, y + FLICK_TIME * speedY];
  // A flick back towards the middle cancels the swipe.
  if (Math.abs(aimX) >= Math.abs(aimY)) {
    if (Math.abs(aimX) < MIN_SWIPE_DISTANCE || aimX * x < 0) return undefined;
    return aimX > 0 ? 'right' : 'left';
  }
  return aimY <= -MIN_SWIPE_DISTANCE && y < 0 ? 'up' : undefined;
}
