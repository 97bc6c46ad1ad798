import nodeConsole from 'node:console';
import { afterAll, vi } from 'vitest';

// happy-dom logs failed requests to this console, which Vitest can't silence. Many tests make requests fail on purpose,
// and some requests only fail after the last test of a file.
nodeConsole.error = () => {};

// Vitest's default of one second is too short on a busy machine.
const { waitFor } = vi;
vi.waitFor = (check, options = 30_000) => waitFor(check, options);

// Cancel the app's pending retries, which would otherwise run after happy-dom has closed the window.
const timers: ReturnType<typeof setTimeout>[] = [];
const originalSetTimeout = globalThis.setTimeout;
globalThis.setTimeout = Object.assign((...args: Parameters<typeof originalSetTimeout>) => {
  const timer = originalSetTimeout(...args);
  timers.push(timer);
  return timer;
}, originalSetTimeout);
afterAll(() => timers.forEach(clearTimeout));
