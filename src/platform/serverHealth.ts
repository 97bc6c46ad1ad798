import { createListenerList } from '@/utils/listenerList';
import { MINUTE } from '@/utils/dates';

// What requests reveal about our servers: whether the content server, which nearly everything comes from, answers at
// all, and whether a server has asked to be left alone.

/** This many failures in a row are no coincidence, even if the server only answers one request in ten. */
const MAX_UNANSWERED = 20;

let unansweredInRow = 0;
let lastAnswerAt = 0;
const recoveryListeners = createListenerList();

export const isServerSilent = (): boolean => unansweredInRow >= MAX_UNANSWERED;

/** Whether the content server has answered anything since this `performance.now()` time. */
export const hasServerAnswered = (since: number): boolean => lastAnswerAt >= since;

export function recordServerAnswer(isThere: boolean): void {
  const hasBeenSilent = isServerSilent();
  if (isThere) lastAnswerAt = performance.now();
  unansweredInRow = isThere ? 0 : unansweredInRow + 1;
  if (isThere && hasBeenSilent) recoveryListeners.notify();
}

/** Subscribes to the first answer after a silence. */
export const onServerRecovery = recoveryListeners.add;

/** Retries never wait longer than this, whatever a server asks for. */
const MAX_RETRY_AFTER = 5 * MINUTE;
let retryAfterEnd = 0;

/** Called after each request with the milliseconds for which its server wants to be left alone, usually 0. */
export const recordRetryAfter = (wish: number): void =>
  void (retryAfterEnd = wish && performance.now() + Math.min(wish, MAX_RETRY_AFTER));

/** What remains of that after the latest request. For a caller whose request has just failed, that's their own. */
export const getRemainingRetryAfter = (): number => Math.max(retryAfterEnd - performance.now(), 0);
