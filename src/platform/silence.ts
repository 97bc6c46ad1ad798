import { listenerList } from '@/utils/listenerList';
import { MINUTE } from '@/utils/dates';

// What requests reveal about our servers: whether the content server, which nearly everything comes from, answers at
// all, and whether a server has asked to be left alone.

/** This many failures in a row are no coincidence, even if the server only answers one request in ten. */
const SILENT_AFTER = 20;

let unansweredInRow = 0;
let heardAt = 0;
const endings = listenerList();

export const isSilent = (): boolean => unansweredInRow >= SILENT_AFTER;

/** Whether the content server has answered anything since this `performance.now()` time. */
export const hasAnswered = (since: number): boolean => heardAt >= since;

export function noteAnswer(isThere: boolean): void {
  const hasBeenSilent = isSilent();
  if (isThere) heardAt = performance.now();
  unansweredInRow = isThere ? 0 : unansweredInRow + 1;
  if (isThere && hasBeenSilent) endings.tell();
}

/** Subscribes to the first answer after a silence. */
export const onSilenceEnd = endings.add;

/** Retries never wait longer than this, whatever a server asks for. */
const LONGEST_REST = 5 * MINUTE;
let restEnd = 0;

/** Called after each request with the milliseconds for which its server wants to be left alone, usually 0. */
export const noteRest = (wish: number): void =>
  void (restEnd = wish && performance.now() + Math.min(wish, LONGEST_REST));

/** What remains of that after the latest request. For a caller whose request has just failed, that's their own. */
export const restLeft = (): number => Math.max(restEnd - performance.now(), 0);
