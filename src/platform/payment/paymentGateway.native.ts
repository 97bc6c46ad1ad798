import RazorpayCheckout from 'react-native-razorpay';
import { logSdkError } from '@/utils/caughtErrors';
import { getOutcomeWithoutReceipt, type PaymentSheetError } from './outcomeWithoutReceipt';
import type { PaymentGateway } from './paymentGateway';
import { waitForSheetResult } from '../waitForSheetResult';

export const paymentGateway: PaymentGateway = {
  checkout: async (order) => {
    const openedAt = Date.now();
    try {
      return { status: 'paid', receipt: await waitForSheetResult(RazorpayCheckout.open(order)) };
    } catch (error) {
      const outcome = getOutcomeWithoutReceipt((error ?? {}) as PaymentSheetError, Date.now() - openedAt);
      if (outcome.status === 'failed') logSdkError(error);
      return outcome;
    }
  },
};
