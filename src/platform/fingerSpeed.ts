/** The position of a finger, and the time in milliseconds. */
export type FingerPosition = { x: number; y: number; at: number };

/** Speed is measured over this many milliseconds, because browsers report positions at uneven intervals. */
const SPEED_WINDOW = 80;

/** Returns the final speed of a finger in points per second. It is 0 if the finger rested before it lifted. */
export function getFingerSpeed(
  positions: readonly FingerPosition[],
  now: number,
): { speedX: number; speedY: number } {
  const latest = positions.at(-1)!;
  const reference = positions.findLast(({ at }) => now - at >= SPEED_WINDOW) ?? positions[0];
  const seconds = Math.max(1, now - reference.at) / 1000;
  return { speedX: (latest.x - reference.x) / seconds, speedY: (latest.y - reference.y) / seconds };
}
