import { askInSheet } from './browser/sheet';

export type StoreProduct = { id: string; title: string; price: string };

export type BoughtPlan = {
  status: 'bought';
  productId: string;
  transactionId: string;
  receiptData: string;
};

export type StorePurchase = BoughtPlan | { status: 'cancelled' | 'failed'; error: string };

export type AppStorePurchase = {
  products(ids: string[]): Promise<StoreProduct[]>;
  /** Opens the store's sheet. It never rejects. */
  buy(productId: string): Promise<StorePurchase>;
  /** Tell the store that the plan has been switched on; until then it offers the purchase again at every start. */
  finish(transactionId: string): Promise<void>;
  /** Plans that this store account has bought before. */
  restore(): Promise<BoughtPlan[]>;
};

const bought: BoughtPlan[] = [];

export const appStorePurchase: AppStorePurchase = {
  products: async (ids) => ids.map((id) => ({ id, title: id, price: '₹99.00' })),
  buy: async (productId) => {
    const transactionId = `${Date.now()}`;
    const purchase: BoughtPlan = {
      status: 'bought',
      productId,
      transactionId,
      receiptData: btoa(`${productId}:${transactionId}`),
    };
    const answer = await askInSheet<StorePurchase>({
      title: 'App Store',
      message: `Subscribe to ${productId}`,
      choices: [
        { text: 'Subscribe', look: 'main', answer: purchase },
        {
          text: 'Let the purchase fail',
          look: 'quiet',
          answer: { status: 'failed', error: 'The store refused the purchase' },
        },
        { text: 'Cancel', look: 'quiet', answer: { status: 'cancelled', error: 'Purchase cancelled' } },
      ],
    });
    if (answer.status === 'bought') bought.push(answer);
    return answer;
  },
  finish: async () => {},
  restore: async () => [...bought],
};
