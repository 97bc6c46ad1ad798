import type { Release } from '@/platform/Draggable';

export type Direction = 'left' | 'right' | 'up';

/** A card let go so far from its place, in points, is on its way out. */
const FAR = 90;
/** A quick flick counts as far as it would have gone in this part of a second. */
const MOMENTUM = 0.15;

/** Where a card goes that has been let go, or nothing when it returns to its place. No card leaves downwards. */
export function directionOf({ x, y, speedX, speedY }: Release): Direction | undefined {
  const [aimX, aimY] = [x + MOMENTUM * speedX, y + MOMENTUM * speedY];
  // A flick back towards the middle takes the swipe back.
  if (Math.abs(aimX) >= Math.abs(aimY)) {
    if (Math.abs(aimX) < FAR || aimX * x < 0) return undefined;
    return aimX > 0 ? 'right' : 'left';
  }
  return aimY <= -FAR && y < 0 ? 'up' : undefined;
}
