import RazorpayCheckout from 'react-native-razorpay';
import { TRY_AGAIN } from '@/utils/flashMessages';
import type { Payment } from './payment';
import { platformName } from '../platformName';
import { sheetAnswer } from '../sheetAnswer';

/** What the gateway's own server has said. */
type Refusal = { description?: string; reason?: string };
type Problem = { code?: number; description?: string; details?: { error?: Refusal } };

// The two SDKs of the gateway count their errors differently, and newer ones for iPhones like the one for Android.
const CANCELLED = { android: 0, ios: 2 };

/** Often the description is the server's whole answer as JSON, and now and then the word "undefined". */
function refusalOf({ description = '', details }: Problem): Refusal {
  try {
    return (JSON.parse(description) as { error?: Refusal } | null)?.error ?? {};
  } catch {
    return { ...details?.error, description: description === 'undefined' ? '' : description };
  }
}

/** Nobody has opened their bank's app, typed the PIN and come back by then. */
const TOO_SHORT_TO_PAY = 10_000;
/** The gateway gives these when it has not heard from the bank. */
const UNDECIDED = /cancelled|timed_?out|pending|technical|server_error/;

export const payment: Payment = {
  checkout: async (order) => {
    const openedAt = Date.now();
    try {
      return { status: 'paid', receipt: await sheetAnswer(RazorpayCheckout.open(order)) };
    } catch (error) {
      const problem = (error ?? {}) as Problem;
      const { description, reason = '' } = refusalOf(problem);
      const isCancelled = problem.code === CANCELLED[platformName()] || reason === 'payment_cancelled';
      const isRefused = !!reason && !UNDECIDED.test(reason);
      // Android closes the sheet when somebody comes back from their bank's app by the icon or a link, and the SDK calls
      // that cancelled, too.
      const mayBePaid = !isRefused && Date.now() - openedAt > TOO_SHORT_TO_PAY;
      const status = mayBePaid ? 'unknown' : isCancelled ? 'cancelled' : 'failed';
      return { status, error: description || TRY_AGAIN };
    }
  },
};
