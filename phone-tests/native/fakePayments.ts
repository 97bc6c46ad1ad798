import { USER_ID } from '../../e2e/signIn';

/** What happens after the payment sheet has opened. */
export type PaymentScenario =
  | 'pays'
  | 'cancels'
  | 'is refused'
  /** The phone closes the app before the user has paid. */
  | 'is interrupted'
  | 'pays after the app has closed'
  /** The user pays in their bank's app without returning to the sheet, or a parent approves the purchase later. */
  | 'pays elsewhere';

type StorePurchase = { id: string; productId: string } & Record<string, unknown>;

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/** Simulates the payment gateway and the App Store. Payments continue after the app has closed. */
export class FakePayments {
  scenario: PaymentScenario = 'cancels';
  sheetCount = 0;
  /** The plans that were paid for: their names on Android, and their product IDs on iPhones. */
  readonly paidPlans: string[] = [];
  /** App Store purchases that the app hasn't finished yet. It does so once its server has confirmed them. */
  private unfinishedPurchases: StorePurchase[] = [];
  private reportLatePurchase = (_purchase: StorePurchase) => {};
  /** Confirms a payment that was made elsewhere, as the bank or a parent would. */
  approve = () => {};

  constructor(private serverUrl: string) {}

  /** Never resolves, because the app that made the call has closed. */
  private waitForever = () => new Promise<never>(() => {});

  private waitForApproval = () => new Promise<void>((resolve) => (this.approve = resolve));

  /** The gateway also reports payments to the server itself, sometimes before the app does. */
  private reportToServer = (receipt: object) =>
    fetch(`${this.serverUrl}/content/v4.1/web/plansubscribe/subscribeplancallback`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', client_id: USER_ID },
      body: JSON.stringify(receipt),
    });

  createGateway = (emit: (event: string, data: object) => void, advanceClock: () => void) => ({
    open: async ({ order_id, description }: { order_id: string; description: string }) => {
      this.sheetCount += 1;
      const receipt = {
        razorpay_payment_id: `pay_${order_id}`,
        razorpay_order_id: order_id,
        razorpay_signature: `sample-signature-${order_id}`,
      };
      const fail = ({ code, ...error }: { code: number } & Record<string, unknown>) =>
        emit('Razorpay::PAYMENT_ERROR', { code, description: JSON.stringify({ error }) });
      const cancellation = {
        description: 'Payment processing cancelled by user',
        reason: 'payment_cancelled',
      };
      await wait(50);
      if (this.scenario === 'cancels') {
        // Most users look at the payment methods before they cancel.
        advanceClock();
        return fail({ code: 0, ...cancellation, metadata: {} });
      }
      if (this.scenario === 'is refused')
        return fail({ code: 5, description: 'Your card was declined', reason: 'card_declined' });
      if (this.scenario === 'is interrupted') return this.waitForever();
      this.paidPlans.push(description);
      if (this.scenario === 'pays') return emit('Razorpay::PAYMENT_SUCCESS', receipt);
      if (this.scenario === 'pays after the app has closed') return this.reportToServer(receipt);
      // The app only believes that the user may have paid if the sheet was open for a while.
      advanceClock();
      const metadata = { payment_id: receipt.razorpay_payment_id };
      fail({ code: 0, description: 'Payment Error', reason: 'payment_error', metadata });
      await this.waitForApproval();
      return this.reportToServer(receipt);
    },
  });

  private sell(productId: string) {
    this.paidPlans.push(productId);
    const id = `${this.paidPlans.length}7`;
    const purchase: StorePurchase = {
      id,
      transactionId: id,
      productId,
      transactionDate: Date.now(),
      store: 'apple',
      quantity: 1,
      purchaseState: 'purchased',
      isAutoRenewing: true,
    };
    this.unfinishedPurchases.push(purchase);
    return purchase;
  }

  appStore = {
    addListener: (event: string, listener: (purchase: StorePurchase) => void) => {
      if (event === 'purchase-updated') this.reportLatePurchase = listener;
      return { remove: () => {} };
    },
    initConnection: async () => true,
    fetchProducts: async () => [],
    getPendingTransactionsIOS: async () => this.unfinishedPurchases,
    getAvailableItems: async () => this.unfinishedPurchases,
    requestPurchase: async ({ request }: { request: { apple: { sku: string } } }) => {
      this.sheetCount += 1;
      const { sku } = request.apple;
      const fail = (code: string) => Promise.reject(Object.assign(new Error(code), { code }));
      await wait(50);
      if (this.scenario === 'cancels') return fail('user-cancelled');
      if (this.scenario === 'is refused') return fail('purchase-error');
      if (this.scenario === 'is interrupted') return this.waitForever();
      if (this.scenario === 'pays elsewhere') {
        void this.waitForApproval().then(() => this.reportLatePurchase(this.sell(sku)));
        return fail('deferred-payment');
      }
      const purchase = this.sell(sku);
      return this.scenario === 'pays' ? purchase : this.waitForever();
    },
    // The sample server reads the plan and the transaction from the receipt.
    getReceiptDataIOS: async () => {
      const { productId, id } = this.unfinishedPurchases.at(-1)!;
      return btoa(`${productId}:${id}`);
    },
    finishTransaction: async ({ id }: { id: string }) => {
      this.unfinishedPurchases = this.unfinishedPurchases.filter((purchase) => purchase.id !== id);
    },
  };
}
