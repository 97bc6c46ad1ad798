import { AMBIGUOUS_REFUSAL } from '@/api/effectiveStatus';
import { MINUTE } from '@/utils/dates';

/** Gateways usually recover within this time. */
const GATEWAY_RECOVERY_TIME = MINUTE;
const missingSince = new Map<string, number>();

/**
 * Returns whether a response about `subject`, such as the user's plans, is a 404 that may be temporary. Some servers
 * send a 404 when they have nothing to return, but gateways send one for everything while the servers behind them are
 * being replaced. So only remove data from the phone if the 404s last. The same applies to an `AMBIGUOUS_REFUSAL`. Call
 * this after successful responses, too, because any other status resets the timer.
 */
export function checkIf404IsTransient(
  subject: string,
  status?: number,
  maxDuration = GATEWAY_RECOVERY_TIME,
): boolean {
  if (status !== 404 && status !== AMBIGUOUS_REFUSAL) {
    missingSince.delete(subject);
    return false;
  }
  const since = missingSince.get(subject) ?? Date.now();
  missingSince.set(subject, since);
  return Date.now() - since < maxDuration;
}

/** Whether the last response about `subject` was a 404 or an `AMBIGUOUS_REFUSAL`, temporary or not. */
export const wasLastResponse404 = (subject: string): boolean => missingSince.has(subject);
