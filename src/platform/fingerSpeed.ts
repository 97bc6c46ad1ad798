/** Where a finger was at a time in milliseconds. */
export type Step = { x: number; y: number; at: number };

/** Milliseconds. Single steps of a browser are too uneven to tell how fast a finger is. */
const LAST_MOMENT = 80;

/** How fast a finger was in its last moment, in points a second. One that has rested is not. */
export function fingerSpeed(steps: readonly Step[], now: number): { speedX: number; speedY: number } {
  const last = steps.at(-1)!;
  const before = steps.findLast(({ at }) => now - at >= LAST_MOMENT) ?? steps[0];
  const seconds = Math.max(1, now - before.at) / 1000;
  return { speedX: (last.x - before.x) / seconds, speedY: (last.y - before.y) / seconds };
}
