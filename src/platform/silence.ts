import { listenerList } from '@/utils/listenerList';
import { MINUTE } from '@/utils/dates';

// What the requests tell of our servers: whether the content server, which nearly everything comes from, answers at all,
// and who wants to be left alone.

/** So many in a row are no accident, also where a server answers only one in ten. */
const SILENT_AFTER = 20;

let unansweredInRow = 0;
let heardAt = 0;
const endings = listenerList();

export const isSilent = (): boolean => unansweredInRow >= SILENT_AFTER;

/** Whether it has answered anything since that moment of `performance.now()`. */
export const hasAnswered = (since: number): boolean => heardAt >= since;

export function noteAnswer(isThere: boolean): void {
  const hasBeenSilent = isSilent();
  if (isThere) heardAt = performance.now();
  unansweredInRow = isThere ? 0 : unansweredInRow + 1;
  if (isThere && hasBeenSilent) endings.tell();
}

/** Hears the first answer after a silence. */
export const onSilenceEnd = endings.add;

/** Whatever a server wishes, nobody waits longer for what is missing. */
const LONGEST_REST = 5 * MINUTE;
let restEnd = 0;

/** Each request tells for how many milliseconds its server wants to be left alone, which most servers do not ask for. */
export const noteRest = (wish: number): void =>
  void (restEnd = wish && performance.now() + Math.min(wish, LONGEST_REST));

/** What is left of that after the request that has ended last: for whoever has just failed, their own. */
export const restLeft = (): number => Math.max(restEnd - performance.now(), 0);
