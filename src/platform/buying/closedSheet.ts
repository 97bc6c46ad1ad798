import { TRY_AGAIN } from '@/utils/flashMessages';
import { platformName } from '../platformName';

/** What the gateway's own server has said. It names the payment that somebody has begun. */
type Refusal = { description?: string; reason?: string; metadata?: { payment_id?: string } | null };
/** How the gateway's sheet tells that it has closed without a receipt. */
export type SheetProblem = { code?: number; description?: string; details?: { error?: Refusal } };

// The two SDKs of the gateway count their errors differently, and newer ones for iPhones like the one for Android.
const CANCELLED = { android: 0, ios: 2 };

/** Often the description is the server's whole answer as JSON, and now and then the word "undefined". */
function refusalOf({ description = '', details }: SheetProblem): Refusal {
  try {
    return (JSON.parse(description) as { error?: Refusal } | null)?.error ?? {};
  } catch (_noJson) {
    return { ...details?.error, description: description === 'undefined' ? '' : description };
  }
}

/** Nobody has opened their bank's app, typed the PIN and come back by then. */
const TOO_SHORT_TO_PAY = 10_000;
/**
 * The gateway gives these when it has not heard from the bank. It is an error, too, when Android has closed the sheet
 * because somebody came back from their bank's app by the icon or a link.
 */
const UNDECIDED = /cancelled|timed_?out|pending|technical|error/;

/** What has become of a payment whose sheet has closed without a receipt, after so many milliseconds. */
export function readClosedSheet(problem: SheetProblem, wasOpenFor: number) {
  const { description, reason = '', metadata } = refusalOf(problem);
  const isCancelled = problem.code === CANCELLED[platformName()] || reason === 'payment_cancelled';
  const isRefused = !!reason && !UNDECIDED.test(reason);
  // Most people who close the sheet have only looked at the ways to pay, however long.
  const isUntried = reason === 'payment_cancelled' && !metadata?.payment_id;
  const mayBePaid = !isRefused && !isUntried && wasOpenFor > TOO_SHORT_TO_PAY;
  const status = mayBePaid ? 'unknown' : isCancelled ? 'cancelled' : 'failed';
  return { status, error: description || TRY_AGAIN } as const;
}
