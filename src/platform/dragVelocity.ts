/** The position of a finger, and the time in milliseconds. */
export type DragPosition = { x: number; y: number; at: number };

/** Velocity is measured over this many milliseconds, because browsers report positions at uneven intervals. */
const VELOCITY_WINDOW = 80;

/** Returns the final velocity of a drag in points per second. It is 0 if the finger rested before it lifted. */
export function getDragVelocity(
  positions: readonly DragPosition[],
  now: number,
): { velocityX: number; velocityY: number } {
  const latest = positions.at(-1)!;
  const reference = positions.findLast(({ at }) => now - at >= VELOCITY_WINDOW) ?? positions[0];
  const seconds = Math.max(1, now - reference.at) / 1000;
  return { velocityX: (latest.x - reference.x) / seconds, velocityY: (latest.y - reference.y) / seconds };
}
