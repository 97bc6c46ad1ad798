import { TRY_AGAIN } from '@/utils/flashMessages';
import { platformName } from '../platformName';

/** An error from the gateway's server. `payment_id` is set if the user has started to pay. */
type Refusal = { description?: string; reason?: string; metadata?: { payment_id?: string } | null };
/** The error of the gateway's sheet when it closes without a receipt. */
export type PaymentSheetError = { code?: number; description?: string; details?: { error?: Refusal } };

// The gateway's SDKs for Android and iOS use different error codes. Newer ones for iOS use those of Android.
const CANCELLED_CODE = { android: 0, ios: 2 };

/** The description is often the server's whole answer as JSON, and sometimes the word "undefined". */
function parseRefusal({ description = '', details }: PaymentSheetError): Refusal {
  try {
    return (JSON.parse(description) as { error?: Refusal } | null)?.error ?? {};
  } catch (_noJson) {
    return { ...details?.error, description: description === 'undefined' ? '' : description };
  }
}

/** Nobody can open their bank's app, type the PIN and come back in less time. */
const MIN_PAYMENT_TIME = 10_000;
/**
 * The gateway's reasons when it hasn't heard from the bank. It also reports an error if Android closes the sheet
 * because the user returned from their bank's app through the icon or a link.
 */
const UNDECIDED_REASON = /cancelled|timed_?out|pending|technical|error/;

/** Returns the outcome of a payment whose sheet closed without a receipt after `wasOpenFor` milliseconds. */
export function getClosedSheetOutcome(problem: PaymentSheetError, wasOpenFor: number) {
  const { description, reason = '', metadata } = parseRefusal(problem);
  const isCancelled = problem.code === CANCELLED_CODE[platformName()] || reason === 'payment_cancelled';
  const isRefused = !!reason && !UNDECIDED_REASON.test(reason);
  // Most users who close the sheet have only looked at the payment methods, however long that took.
  const isUntried = reason === 'payment_cancelled' && !metadata?.payment_id;
  const mayBePaid = !isRefused && !isUntried && wasOpenFor > MIN_PAYMENT_TIME;
  const status = mayBePaid ? 'unknown' : isCancelled ? 'cancelled' : 'failed';
  return { status, error: description || TRY_AGAIN } as const;
}
