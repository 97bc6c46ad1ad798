import { TRY_AGAIN } from '@/utils/flashMessages';
import { platformName } from '../platformName';

/** An error from the payment gateway's server. `payment_id` is set if the user has started to pay. */
type GatewayError = { description?: string; reason?: string; metadata?: { payment_id?: string } | null };
/** The error with which the gateway's payment sheet closes if there is no receipt. */
export type PaymentSheetError = { code?: number; description?: string; details?: { error?: GatewayError } };

// The gateway's SDKs for Android and iOS use different codes. Newer iOS SDKs use Android's, but also give a reason.
const CANCELLED_CODE = { android: 0, ios: 2 };

/** `description` is often the server's whole response as JSON, and sometimes the word "undefined". */
function parseGatewayError({ description = '', details }: PaymentSheetError): GatewayError {
  try {
    return (JSON.parse(description) as { error?: GatewayError } | null)?.error ?? {};
  } catch (_notJson) {
    return { ...details?.error, description: description === 'undefined' ? '' : description };
  }
}

/** In milliseconds. Users need at least this long to open their bank's app, enter the PIN and return. */
const MIN_PAYMENT_TIME = 10_000;
/**
 * Matches error reasons after which the bank may still accept the payment. Android closes the sheet with
 * "payment_error" if the user returns from their bank's app through the app icon or a link.
 */
const INCONCLUSIVE_REASON = /cancelled|timed_?out|pending|technical|error/;

/** Returns the outcome of a payment whose sheet closed without a receipt after `openDuration` milliseconds. */
export function getOutcomeWithoutReceipt(error: PaymentSheetError, openDuration: number) {
  const { description, reason = '', metadata } = parseGatewayError(error);
  const isCancelled = error.code === CANCELLED_CODE[platformName()] || reason === 'payment_cancelled';
  const isRefused = !!reason && !INCONCLUSIVE_REASON.test(reason);
  // Most users who close the sheet have only looked at the payment methods, even if that took a while.
  const wasNeverAttempted = reason === 'payment_cancelled' && !metadata?.payment_id;
  const mayHaveBeenPaid = !isRefused && !wasNeverAttempted && openDuration > MIN_PAYMENT_TIME;
  const status = mayHaveBeenPaid ? 'unknown' : isCancelled ? 'cancelled' : 'failed';
  return { status, error: description || TRY_AGAIN } as const;
}
