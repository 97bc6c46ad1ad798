/** The position of a finger, and the time in milliseconds. */
export type FingerPosition = { x: number; y: number; at: number };

/** The milliseconds over which speed is measured, as single steps in browsers are too uneven. */
const SPEED_WINDOW = 80;

/** Returns the final speed of a finger in points per second, which is 0 if it rested before it let go. */
export function fingerSpeed(
  steps: readonly FingerPosition[],
  now: number,
): { speedX: number; speedY: number } {
  const last = steps.at(-1)!;
  const before = steps.findLast(({ at }) => now - at >= SPEED_WINDOW) ?? steps[0];
  const seconds = Math.max(1, now - before.at) / 1000;
  return { speedX: (last.x - before.x) / seconds, speedY: (last.y - before.y) / seconds };
}
