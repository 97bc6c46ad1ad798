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

export const payment: Payment = {
  checkout: async (order) => {
    try {
      return { status: 'paid', receipt: await sheetAnswer(RazorpayCheckout.open(order)) };
    } catch (error) {
      const problem = (error ?? {}) as Problem;
      const { description, reason } = refusalOf(problem);
      const isCancelled = problem.code === CANCELLED[platformName()] || reason === 'payment_cancelled';
      return { status: isCancelled ? 'cancelled' : 'failed', error: description || TRY_AGAIN };
    }
  },
};
