import { showSheet, createHtmlElement } from '../browser/sheet';
import { getOutcomeWithoutReceipt, type PaymentSheetError } from './outcomeWithoutReceipt';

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

/** The status is `unknown` if there is no receipt, but the user may have paid. */
type CheckoutResult =
  | { status: 'paid'; receipt: CheckoutReceipt }
  | { status: 'cancelled' | 'failed' | 'unknown'; error: string };

export type PaymentGateway = {
  /** Opens the gateway's payment sheet and resolves when it closes. Never rejects. */
  checkout(order: CheckoutOrder): Promise<CheckoutResult>;
};

export const paymentGateway: PaymentGateway = {
  checkout: async (order) => {
    const reference = order.order_id ?? order.subscription_id ?? 'direct';
    const priceElement = createHtmlElement('p', { textContent: formatAmount(order) });
    priceElement.style.cssText = 'font-size: 26px; line-height: 34px; font-weight: 600; color: #1b1330';
    const createPaidResult = (method: string) => ({
      receipt: {
        razorpay_payment_id: `pay_sample_${method}_${reference}`,
        razorpay_order_id: order.order_id,
        razorpay_subscription_id: order.subscription_id,
        razorpay_signature: `sample-signature-${reference}`,
      },
    });
    const openedAt = Date.now();
    type SheetResult = { receipt?: CheckoutReceipt; error?: PaymentSheetError; timeInBankApp?: number };
    const {
      receipt,
      error = {},
      timeInBankApp = 0,
    } = await showSheet<SheetResult>({
      title: order.name,
      message: [order.description, order.prefill?.contact ?? order.prefill?.email]
        .filter(Boolean)
        .join(' · '),
      body: priceElement,
      choices: [
        { text: 'Pay with UPI', detail: 'Sample account, no real money', value: createPaidResult('upi') },
        { text: 'Pay with card', detail: 'Sample card ending in 1111', value: createPaidResult('card') },
        {
          text: 'Make the payment fail',
          variant: 'quiet',
          value: {
            error: {
              code: 5,
              description: 'Payment failed',
              details: { error: { reason: 'payment_failed' } },
            },
          },
        },
        {
          text: 'Switch to the bank’s app',
          detail: 'The phone closes this sheet in the meantime',
          variant: 'quiet',
          value: {
            error: { code: 0, description: 'Payment Error', details: { error: { reason: 'payment_error' } } },
            // Pretends that the user spends a minute in the bank's app.
            timeInBankApp: 60_000,
          },
        },
        {
          text: 'Cancel',
          variant: 'quiet',
          value: {
            error: {
              code: 0,
              description: 'Payment cancelled',
              details: { error: { reason: 'payment_cancelled' } },
            },
          },
        },
      ],
    });
    return receipt
      ? { status: 'paid', receipt }
      : getOutcomeWithoutReceipt(error, Date.now() - openedAt + timeInBankApp);
  },
};

function formatAmount({ amount, currency = 'INR' }: CheckoutOrder) {
  if (amount === undefined) return 'Subscription';
  return new Intl.NumberFormat('en-IN', { style: 'currency', currency }).format(Number(amount) / 100);
}
