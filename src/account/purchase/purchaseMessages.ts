import type { UserSubscription } from '@/constants/records';
import { config } from '@/platform/config';
import { TRY_AGAIN } from '@/utils/flashMessages';
import type { PurchaseOutcome, ReportResult, PaymentSheetStatus } from './purchaseOutcome';
import { isGuestTransfer, type NotBoughtReason, type Payment } from './purchaseState';

/** `error` is the reason that the bank or the store gave for declining the payment. */
export type PaymentSheetResult = { sheetStatus: PaymentSheetStatus; error?: string };
export type PurchaseResult = PaymentSheetResult & {
  outcome: PurchaseOutcome;
  reportResult?: ReportResult;
  plans?: UserSubscription[];
};

export const getPendingPaymentText = ({ planName, receipt }: Payment) =>
  receipt
    ? `We are still confirming your payment for ${planName}.`
    : `If you’ve paid for ${planName}, it will start as soon as your bank confirms the payment.`;

/** The second half of a sentence. */
export const getContactSupportText = ({ id }: Payment) =>
  `please write to ${config.SUPPORT_EMAIL} and quote payment ${id}.`;

export const getPendingPaymentTextWithSupport = (payment: Payment) =>
  payment.receipt
    ? `${getPendingPaymentText(payment)} If it takes too long, ${getContactSupportText(payment)}`
    : getPendingPaymentText(payment);

/** For a payment that the server refused, or that hasn't activated a plan within a day. */
export const getLostPaymentText = (payment: Payment) =>
  `We haven’t been able to activate ${payment.planName} yet. For help, ${getContactSupportText(payment)}`;

export function explainMissingPlan(
  payment: Payment,
  { outcome, sheetStatus, error = TRY_AGAIN }: PurchaseResult,
): { reason: NotBoughtReason; message: string } {
  const { id, planName } = payment;
  if (outcome === 'lost' && isGuestTransfer(payment))
    return {
      reason: 'stayedOnGuestAccount',
      message: `You bought ${planName} on this iPhone without signing in, and we couldn’t add it to your account. You haven’t lost it: log out, then sign in with a registered mobile number, and we’ll add it to that account. If that doesn’t work, please write to ${config.SUPPORT_EMAIL}.`,
    };
  if (outcome === 'lost')
    return {
      reason: 'lost',
      message: `We couldn’t confirm payment ${id}. If money has left your account, please write to ${config.SUPPORT_EMAIL}.`,
    };
  if (outcome === 'awaitingApproval')
    return {
      reason: 'awaitingApproval',
      message: `${planName} will start as soon as the purchase is approved. You won’t be charged until then.`,
    };
  if (outcome === 'planEnded')
    return { reason: 'cancelled', message: `This payment was for ${planName}, which has since ended.` };
  if (sheetStatus === 'failed') return { reason: 'failed', message: error };
  if (sheetStatus === 'cancelled')
    return { reason: 'cancelled', message: 'Payment cancelled. You haven’t been charged.' };
  return {
    reason: 'notReceived',
    message: `We haven’t received a payment for ${planName}. If money has left your account, please write to ${config.SUPPORT_EMAIL} and quote order ${id}.`,
  };
}
