import { AMBIGUOUS_REFUSAL } from '@/api/effectiveStatus';
import { MINUTE } from '@/utils/dates';

/** Gateways usually recover within this time. */
const MAX_GATEWAY_GAP = MINUTE;
const missingSince = new Map<string, number>();

/**
 * Returns whether a 404 about `what` may be temporary. Some servers mean "none" by it, but gateways return it for
 * everything while the servers behind them are replaced. So it only overrides what this phone knows if it persists. The
 * same goes for a `AMBIGUOUS_REFUSAL`.
 */
export function isTransient404(what: string, status?: number, longest = MAX_GATEWAY_GAP): boolean {
  if (status !== 404 && status !== AMBIGUOUS_REFUSAL) {
    missingSince.delete(what);
    return false;
  }
  const since = missingSince.get(what) ?? Date.now();
  missingSince.set(what, since);
  return Date.now() - since < longest;
}

/** Whether the last answer about it was a 404 or a `AMBIGUOUS_REFUSAL`, however long that has lasted. */
export const lastAnswerWas404 = (what: string): boolean => missingSince.has(what);
