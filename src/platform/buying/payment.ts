import { showSheet, element } from '../browser/sheet';
import { getClosedSheetOutcome, type PaymentSheetError } from './closedSheet';

/** Uses the gateway's field names. The back end creates the order and verifies the receipt. */
export type CheckoutOrder = {
  key: string;
  name: string;
  description?: string;
  image?: string;
  /** In the smallest currency unit: 9900 is 99 rupees. */
  amount?: number | string;
  currency?: string;
  order_id?: string;
  subscription_id?: string;
  prefill?: { name?: string; email?: string; contact?: string };
  notes?: Record<string, string>;
  theme?: { color?: string };
};

export type CheckoutReceipt = {
  razorpay_payment_id: string;
  razorpay_order_id?: string;
  razorpay_subscription_id?: string;
  razorpay_signature?: string;
};

/** `unknown` if the sheet closed without saying whether the user paid. */
type CheckoutResult =
  | { status: 'paid'; receipt: CheckoutReceipt }
  | { status: 'cancelled' | 'failed' | 'unknown'; error: string };

export type Payment = {
  /** Opens the gateway's payment sheet and resolves when it closes. Never rejects. */
  checkout(order: CheckoutOrder): Promise<CheckoutResult>;
};

/** The gateway's error when its sheet closes without a receipt. */
const sheetError = (
  code: number,
  description: string,
  reason: string,
  payment_id?: string,
): PaymentSheetError => ({
  code,
  description: JSON.stringify({ error: { description, reason, metadata: { payment_id } } }),
});

export const payment: Payment = {
  checkout: async (order) => {
    const reference = order.order_id ?? order.subscription_id ?? 'direct';
    const price = element('p', { textContent: priceText(order) });
    price.style.cssText = 'font-size: 26px; line-height: 34px; font-weight: 600; color: #1b1330';
    const idOf = (method: string) => `pay_sample_${method}_${reference}`;
    const paidWith = (method: string) => ({
      receipt: {
        razorpay_payment_id: idOf(method),
        razorpay_order_id: order.order_id,
        razorpay_subscription_id: order.subscription_id,
        razorpay_signature: `sample-signature-${reference}`,
      },
    });
    const openedAt = Date.now();
    type Answer = { receipt?: CheckoutReceipt; problem?: PaymentSheetError; awayFor?: number };
    const {
      receipt,
      problem = {},
      awayFor = 0,
    } = await showSheet<Answer>({
      title: order.name,
      message: [order.description, order.prefill?.contact ?? order.prefill?.email]
        .filter(Boolean)
        .join(' · '),
      body: price,
      choices: [
        { text: 'Pay with UPI', detail: 'Sample account, no real money', answer: paidWith('upi') },
        { text: 'Pay with card', detail: 'Sample card ending in 1111', answer: paidWith('card') },
        {
          text: 'Make the payment fail',
          look: 'quiet',
          answer: { problem: sheetError(5, 'Payment failed', 'payment_failed') },
        },
        {
          text: 'Switch to the bank’s app',
          detail: 'The phone closes this sheet in the meantime',
          look: 'quiet',
          answer: { problem: sheetError(0, 'Payment Error', 'payment_error', idOf('bank')), awayFor: 60_000 },
        },
        {
          text: 'Cancel',
          look: 'quiet',
          answer: { problem: sheetError(0, 'Payment cancelled', 'payment_cancelled') },
        },
      ],
    });
    return receipt
      ? { status: 'paid', receipt }
      : getClosedSheetOutcome(problem, Date.now() - openedAt + awayFor);
  },
};

function priceText({ amount, currency = 'INR' }: CheckoutOrder) {
  if (amount === undefined) return 'Subscription';
  return new Intl.NumberFormat('en-IN', { style: 'currency', currency }).format(Number(amount) / 100);
}
