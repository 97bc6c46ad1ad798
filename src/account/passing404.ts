import { PLAIN_NO } from '@/api/meantStatus';
import { MINUTE } from '@/utils/dates';

/** Gateways usually recover within this time. */
const LONGEST_GAP = MINUTE;
const missingSince = new Map<string, number>();

/**
 * Returns whether a 404 about `what` may be temporary. Some servers mean "none" by it, but gateways return it for
 * everything while the servers behind them are replaced. So it only overrides what this phone knows if it persists. The
 * same goes for a `PLAIN_NO`.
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

/** Whether the last answer about it was a 404 or a `PLAIN_NO`, however long that has lasted. */
export const isMissing = (what: string): boolean => missingSince.has(what);
