import { PLAIN_NO } from '@/api/meantStatus';
import { MINUTE } from '@/utils/dates';

/** By then a gateway has found its servers again. */
const LONGEST_GAP = MINUTE;
const missingSince = new Map<string, number>();

/**
 * Whether the answer about `what` is a 404 that may soon be over. Some servers say "none" with it, and a gateway says it of
 * everything while the servers behind it are replaced. So it counts against what this phone knows only when it lasts. So does
 * a plain "no".
 */
export function isPassing404(what: string, status?: number, longest = LONGEST_GAP): boolean {
  if (status !== 404 && status !== PLAIN_NO) {
    missingSince.delete(what);
    return false;
  }
  const since = missingSince.get(what) ?? Date.now();
  missingSince.set(what, since);
  return Date.now() - since < longest;
}

/** Whether the last answer about it was a 404, however long it has lasted. */
export const isMissing = (what: string): boolean => missingSince.has(what);
