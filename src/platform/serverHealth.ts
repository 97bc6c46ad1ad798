import { createListenerList } from '@/utils/listenerList';
import { MINUTE } from '@/utils/dates';

// Remembers what responses say about the servers: whether the content server is down, and whether a server has asked
// the app to wait before its next request.

/**
 * After this many failures in a row, such as timeouts or server errors, the content server counts as down. If it's only
 * overloaded, some requests still succeed.
 */
const MAX_FAILURES = 20;

let failureCount = 0;
let lastSuccessAt = 0;
const recoveryListeners = createListenerList();

export const isContentServerDown = (): boolean => failureCount >= MAX_FAILURES;

/** Whether any response since then has shown that the server is up. `since` is a `performance.now()` time. */
export const hasContentServerBeenUpSince = (since: number): boolean => lastSuccessAt >= since;

/** Called after each request to the content server. `isUp` is false after a failure, such as a timeout. */
export function recordContentServerResponse({ isUp }: { isUp: boolean }): void {
  const wasDown = isContentServerDown();
  if (isUp) lastSuccessAt = performance.now();
  failureCount = isUp ? 0 : failureCount + 1;
  if (isUp && wasDown) recoveryListeners.notify();
}

/** Subscribes to the content server's first success after it was down. */
export const onContentServerRecovery = recoveryListeners.add;

const MAX_RETRY_AFTER = 5 * MINUTE;
let retryAfterEndsAt = 0;

/** Called after each request with the `Retry-After` delay from its response in milliseconds, or 0 if there is none. */
export const recordRetryAfter = (duration: number): void =>
  void (retryAfterEndsAt = duration && performance.now() + Math.min(duration, MAX_RETRY_AFTER));

/** Returns how many milliseconds of the last recorded delay are left. */
export const getRemainingRetryAfter = (): number => Math.max(retryAfterEndsAt - performance.now(), 0);
