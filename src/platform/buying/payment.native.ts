import RazorpayCheckout from 'react-native-razorpay';
import { noteOutside } from '@/utils/caught';
import { readClosedSheet, type SheetProblem } from './closedSheet';
import type { Payment } from './payment';
import { sheetAnswer } from '../sheetAnswer';

export const payment: Payment = {
  checkout: async (order) => {
    const openedAt = Date.now();
    try {
      return { status: 'paid', receipt: await sheetAnswer(RazorpayCheckout.open(order)) };
    } catch (error) {
      const closed = readClosedSheet((error ?? {}) as SheetProblem, Date.now() - openedAt);
      if (closed.status === 'failed') noteOutside(error);
      return closed;
    }
  },
};
