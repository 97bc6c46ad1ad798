import type { UserSubscription } from '@/constants/records';
import { config } from '@/platform/config';
import { TRY_AGAIN } from '@/utils/flashMessages';
import type { PurchaseEnd, ReportAnswer, SheetWord } from './purchaseEnd';
import { isTakenAlong, type NoPurchase, type Payment } from './purchaseState';

/** `error` is the bank's or the store's reason to decline the payment. */
export type SheetNews = { sheet: SheetWord; error?: string };
export type News = SheetNews & { end: PurchaseEnd; report?: ReportAnswer; plans?: UserSubscription[] };

/** For users who aren't on the purchase page. */
export const waitingText = ({ planName, receipt }: Payment) =>
  receipt
    ? `We are still confirming your payment for ${planName}.`
    : `If you have paid for ${planName}, it is switched on as soon as your bank has told us.`;

/** What support needs to know. */
export const whomToWrite = ({ id }: Payment) =>
  `please write to ${config.SUPPORT_EMAIL} about the payment ${id}.`;

/** For users who are looking for their payment. */
export const settlingText = (payment: Payment) =>
  payment.receipt
    ? `${waitingText(payment)} If it takes long, ${whomToWrite(payment)}`
    : waitingText(payment);

/** For a payment that was refused, or has brought no plan in a day. */
export const lostText = (payment: Payment) =>
  `We could not switch on ${payment.planName} yet. For help, ${whomToWrite(payment)}`;

/** Explains why a purchase has brought no plan. */
export function whyNoPlan(
  payment: Payment,
  { end, sheet, error = TRY_AGAIN }: News,
): { reason: NoPurchase; message: string } {
  const { id, planName } = payment;
  if (end === 'refused' && isTakenAlong(payment))
    return {
      reason: 'leftWithGuest',
      message: `You have bought ${planName} on this iPhone without an account, and it could not move to yours. Nothing is lost: log out, then sign in with a registered mobile number, and it joins that account. If it does not, please write to ${config.SUPPORT_EMAIL}.`,
    };
  if (end === 'refused')
    return {
      reason: 'refused',
      message: `The payment ${id} could not be confirmed. If money has left your account, please write to ${config.SUPPORT_EMAIL}.`,
    };
  if (end === 'waiting')
    return {
      reason: 'waiting',
      message: `${planName} is switched on as soon as it has been approved. Nothing is charged before that.`,
    };
  if (end === 'past')
    return { reason: 'cancelled', message: `You had ${planName} for this payment, and it has ended since.` };
  if (sheet === 'failed') return { reason: 'failed', message: error };
  if (sheet === 'cancelled')
    return { reason: 'cancelled', message: 'You have not paid, and nothing was charged.' };
  return {
    reason: 'unheard',
    message: `We have not heard of any payment for ${planName}. If money has left your account, please write to ${config.SUPPORT_EMAIL} about the order ${id}.`,
  };
}
