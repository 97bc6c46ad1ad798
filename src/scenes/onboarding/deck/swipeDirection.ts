import type { DragRelease } from '@/platform/Draggable';

export type SwipeDirection = 'left' | 'right' | 'up';

/** In points. How far a card must be dragged to leave the deck. */
const MIN_SWIPE_DISTANCE = 90;
/** In seconds. A flick is treated as a drag to the place that the card would reach in this time at the same speed. */
const FLICK_TIME = 0.15;

/** Returns the direction in which a released card leaves, or undefined if it stays. Cards can't leave downwards. */
export function getSwipeDirection({ x, y, velocityX, velocityY }: DragRelease): SwipeDirection | undefined {
  const [targetX, targetY] = [x + FLICK_TIME * velocityX, y + FLICK_TIME * velocityY];
  // A flick back towards the middle cancels the swipe.
  if (Math.abs(targetX) >= Math.abs(targetY)) {
    if (Math.abs(targetX) < MIN_SWIPE_DISTANCE || targetX * x < 0) return undefined;
    return targetX > 0 ? 'right' : 'left';
  }
  return targetY <= -MIN_SWIPE_DISTANCE && y < 0 ? 'up' : undefined;
}
