import RazorpayCheckout from 'react-native-razorpay';
import type { Payment } from './payment';
import { platformName } from '../platformName';

// The two SDKs of the gateway count their errors differently.
const CANCELLED = { android: 0, ios: 2 };

export const payment: Payment = {
  checkout: async (order) => {
    try {
      return { status: 'paid', receipt: await RazorpayCheckout.open(order) };
    } catch (problem) {
      const { code, description } = problem as { code?: number; description?: string };
      const isCancelled = code === CANCELLED[platformName()];
      return { status: isCancelled ? 'cancelled' : 'failed', error: description ?? String(problem) };
    }
  },
};
