import { USER } from '../../e2e/signIn';

/** What the user does in the payment sheet. */
export type PaymentScenario =
  | 'pays'
  | 'cancels'
  | 'is refused'
  /** The phone closes the app, and the user hasn't paid. */
  | 'loses the app'
  /** The user pays, but the phone has closed the app in the meantime. */
  | 'pays without the app'
  /** The user pays in their bank's app and returns through the app icon, or a parent approves the purchase later. */
  | 'pays elsewhere';

type SoldPlan = { id: string; productId: string } & Record<string, unknown>;

const pause = (milliseconds: number) => new Promise((done) => setTimeout(done, milliseconds));

/** The gateway and the App Store, as their SDKs respond on a phone. Payments outlive the app. */
export class FakePayments {
  will: PaymentScenario = 'cancels';
  /** How many sheets have opened. */
  sheets = 0;
  /** The plans that were paid for. */
  readonly taken: string[] = [];
  /** App Store purchases, until the app reports that the server knows them. */
  private unfinished: SoldPlan[] = [];
  private tellPaidLater = (_purchase: SoldPlan) => {};
  /** The bank confirms a payment made elsewhere, or the parent approves it. */
  allow = () => {};

  constructor(private server: string) {}

  /** The app has closed, so nothing waits for a response. */
  private appHasEnded = () => new Promise<never>(() => {});

  private isAllowed = () => new Promise<void>((allow) => (this.allow = allow));

  /** The gateway also reports payments to the server, possibly before the app does. */
  private tellServer = (receipt: object) =>
    fetch(`${this.server}/content/v4.1/web/plansubscribe/subscribeplancallback`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', client_id: USER },
      body: JSON.stringify(receipt),
    });

  gateway = (emit: (event: string, answer: object) => void, passTime: () => void) => ({
    open: async ({ order_id, description }: { order_id: string; description: string }) => {
      this.sheets += 1;
      const receipt = {
        razorpay_payment_id: `pay_${order_id}`,
        razorpay_order_id: order_id,
        razorpay_signature: `sample-signature-${order_id}`,
      };
      const refuse = (code: number, error: object) =>
        emit('Razorpay::PAYMENT_ERROR', { code, description: JSON.stringify({ error }) });
      const closed = { description: 'Payment processing cancelled by user', reason: 'payment_cancelled' };
      await pause(50);
      if (this.will === 'cancels') {
        // Most users look at the payment methods first.
        passTime();
        return refuse(0, { ...closed, metadata: {} });
      }
      if (this.will === 'is refused')
        return refuse(5, { description: 'Your card was declined', reason: 'card_declined' });
      if (this.will === 'loses the app') return this.appHasEnded();
      this.taken.push(description);
      if (this.will === 'pays') return emit('Razorpay::PAYMENT_SUCCESS', receipt);
      if (this.will === 'pays without the app') return this.tellServer(receipt);
      passTime();
      const metadata = { payment_id: receipt.razorpay_payment_id };
      refuse(0, { description: 'Payment Error', reason: 'payment_error', metadata });
      await this.isAllowed();
      return this.tellServer(receipt);
    },
  });

  private sell(productId: string) {
    this.taken.push(productId);
    const id = `${this.taken.length}7`;
    const purchase: SoldPlan = {
      ...{ id, transactionId: id, productId, transactionDate: Date.now(), store: 'apple', quantity: 1 },
      ...{ purchaseState: 'purchased', isAutoRenewing: true },
    };
    this.unfinished.push(purchase);
    return purchase;
  }

  appStore = {
    addListener: (event: string, listener: (purchase: SoldPlan) => void) => {
      if (event === 'purchase-updated') this.tellPaidLater = listener;
      return { remove: () => {} };
    },
    initConnection: async () => true,
    fetchProducts: async () => [],
    getPendingTransactionsIOS: async () => this.unfinished,
    getAvailableItems: async () => this.unfinished,
    requestPurchase: async ({ request }: { request: { apple: { sku: string } } }) => {
      this.sheets += 1;
      const { sku } = request.apple;
      const refuse = (code: string) => Promise.reject(Object.assign(new Error(code), { code }));
      await pause(50);
      if (this.will === 'cancels') return refuse('user-cancelled');
      if (this.will === 'is refused') return refuse('purchase-error');
      if (this.will === 'loses the app') return this.appHasEnded();
      if (this.will === 'pays elsewhere') {
        void this.isAllowed().then(() => this.tellPaidLater(this.sell(sku)));
        return refuse('deferred-payment');
      }
      const purchase = this.sell(sku);
      return this.will === 'pays' ? purchase : this.appHasEnded();
    },
    // The sample server reads the plan and the transaction from the receipt.
    getReceiptDataIOS: async () => {
      const { productId, id } = this.unfinished.at(-1)!;
      return btoa(`${productId}:${id}`);
    },
    finishTransaction: async ({ id }: { id: string }) => {
      this.unfinished = this.unfinished.filter((purchase) => purchase.id !== id);
    },
  };
}
