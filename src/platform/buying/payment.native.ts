import RazorpayCheckout from 'react-native-razorpay';
import { logSdkError } from '@/utils/caughtErrors';
import { getClosedSheetOutcome, type PaymentSheetError } from './closedSheet';
import type { Payment } from './payment';
import { waitForSheet } from '../waitForSheet';

export const payment: Payment = {
  checkout: async (order) => {
    const openedAt = Date.now();
    try {
      return { status: 'paid', receipt: await waitForSheet(RazorpayCheckout.open(order)) };
    } catch (error) {
      const closed = getClosedSheetOutcome((error ?? {}) as PaymentSheetError, Date.now() - openedAt);
      if (closed.status === 'failed') logSdkError(error);
      return closed;
    }
  },
};
