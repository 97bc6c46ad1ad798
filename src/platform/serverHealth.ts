import { createListenerList } from '@/utils/listenerList';
import { MINUTE } from '@/utils/dates';

// Remembers what responses say about the servers: whether the content server responds at all, and whether a server has
// asked the app to wait before its next request.

/** After this many failures in a row, the server is considered silent. An overloaded one still responds sometimes. */
const MAX_FAILURES = 20;

let failureCount = 0;
let lastResponseAt = 0;
const recoveryListeners = createListenerList();

export const isServerSilent = (): boolean => failureCount >= MAX_FAILURES;

/** Whether the content server has responded since this `performance.now()` time. */
export const hasServerResponded = (since: number): boolean => lastResponseAt >= since;

export function recordServerResponse(hasResponded: boolean): void {
  const wasSilent = isServerSilent();
  if (hasResponded) lastResponseAt = performance.now();
  failureCount = hasResponded ? 0 : failureCount + 1;
  if (hasResponded && wasSilent) recoveryListeners.notify();
}

/** Subscribes to the server's first response after it was silent. */
export const onServerRecovery = recoveryListeners.add;

/** The longest delay that a server can ask for. */
const MAX_RETRY_AFTER = 5 * MINUTE;
let retryAfterEndsAt = 0;

/** Called after each request with the milliseconds that its server asks the app to wait, usually 0. */
export const recordRetryAfter = (duration: number): void =>
  void (retryAfterEndsAt = duration && performance.now() + Math.min(duration, MAX_RETRY_AFTER));

/** Returns how many milliseconds remain of the delay that the latest request's server has asked for. */
export const getRemainingRetryAfter = (): number => Math.max(retryAfterEndsAt - performance.now(), 0);
