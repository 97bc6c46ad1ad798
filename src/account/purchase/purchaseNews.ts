import type { UserSubscription } from '@/constants/records';
import { config } from '@/platform/config';
import { TRY_AGAIN } from '@/utils/flashMessages';
import type { PurchaseEnd, ReportAnswer, SheetStatus } from './purchaseEnd';
import { isTransferredFromGuest, type NoPurchaseReason, type Payment } from './purchaseState';

/** `error` is the bank's or the store's reason to decline the payment. */
export type SheetNews = { sheet: SheetStatus; error?: string };
export type News = SheetNews & { end: PurchaseEnd; report?: ReportAnswer; plans?: UserSubscription[] };

/** For users who aren't on the purchase page. */
export const waitingText = ({ planName, receipt }: Payment) =>
  receipt
    ? `We are still confirming your payment for ${planName}.`
    : `If you’ve paid for ${planName}, it will start as soon as your bank confirms the payment.`;

/** What support needs to know. */
export const contactSupportText = ({ id }: Payment) =>
  `please write to ${config.SUPPORT_EMAIL} and quote payment ${id}.`;

/** For users who are looking for their payment. */
export const settlingText = (payment: Payment) =>
  payment.receipt
    ? `${waitingText(payment)} If it takes too long, ${contactSupportText(payment)}`
    : waitingText(payment);

/** For a payment that was refused, or has brought no plan in a day. */
export const lostPaymentText = (payment: Payment) =>
  `We haven’t been able to activate ${payment.planName} yet. For help, ${contactSupportText(payment)}`;

/** Explains why a purchase has brought no plan. */
export function explainMissingPlan(
  payment: Payment,
  { end, sheet, error = TRY_AGAIN }: News,
): { reason: NoPurchaseReason; message: string } {
  const { id, planName } = payment;
  if (end === 'refused' && isTransferredFromGuest(payment))
    return {
      reason: 'leftWithGuest',
      message: `You bought ${planName} on this iPhone without signing in, and we couldn’t add it to your account. You haven’t lost it: log out, then sign in with a registered mobile number, and we’ll add it to that account. If that doesn’t work, please write to ${config.SUPPORT_EMAIL}.`,
    };
  if (end === 'refused')
    return {
      reason: 'refused',
      message: `We couldn’t confirm payment ${id}. If money has left your account, please write to ${config.SUPPORT_EMAIL}.`,
    };
  if (end === 'waiting')
    return {
      reason: 'waiting',
      message: `${planName} will start as soon as the purchase is approved. You won’t be charged until then.`,
    };
  if (end === 'past')
    return { reason: 'cancelled', message: `This payment was for ${planName}, which has since ended.` };
  if (sheet === 'failed') return { reason: 'failed', message: error };
  if (sheet === 'cancelled')
    return { reason: 'cancelled', message: 'Payment cancelled. You haven’t been charged.' };
  return {
    reason: 'unheard',
    message: `We haven’t received a payment for ${planName}. If money has left your account, please write to ${config.SUPPORT_EMAIL} and quote order ${id}.`,
  };
}
