import pageConsole from 'node:console';
import { afterAll, vi } from 'vitest';

// happy-dom logs failed requests to this console, which bypasses Vitest's own.
pageConsole.error = (...words) => console.error(...words);

// Vitest's default of one second is too short on a busy machine.
const { waitFor } = vi;
vi.waitFor = (check, options = 30_000) => waitFor(check, options);

// The app's pending retries must not outlive the test's page.
const timers: ReturnType<typeof setTimeout>[] = [];
const start = globalThis.setTimeout;
globalThis.setTimeout = Object.assign((...wish: Parameters<typeof start>) => {
  const timer = start(...wish);
  timers.push(timer);
  return timer;
}, start);
afterAll(() => timers.forEach(clearTimeout));
