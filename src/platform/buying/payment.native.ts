import RazorpayCheckout from 'react-native-razorpay';
import { readClosedSheet, type SheetProblem } from './closedSheet';
import type { Payment } from './payment';
import { sheetAnswer } from '../sheetAnswer';

export const payment: Payment = {
  checkout: async (order) => {
    const openedAt = Date.now();
    try {
      return { status: 'paid', receipt: await sheetAnswer(RazorpayCheckout.open(order)) };
    } catch (error) {
      return readClosedSheet((error ?? {}) as SheetProblem, Date.now() - openedAt);
    }
  },
};
