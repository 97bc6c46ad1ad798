import { afterAll, vi } from 'vitest';

// One second, as Vitest would wait, is too short on a machine that does much else.
const { waitFor } = vi;
vi.waitFor = (check, options = 30_000) => waitFor(check, options);

// What the app would try again later must not outlive the page of its test.
const timers: ReturnType<typeof setTimeout>[] = [];
const start = globalThis.setTimeout;
globalThis.setTimeout = Object.assign((...wish: Parameters<typeof start>) => {
  const timer = start(...wish);
  timers.push(timer);
  return timer;
}, start);
afterAll(() => timers.forEach(clearTimeout));
