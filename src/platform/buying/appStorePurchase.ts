import { askInSheet } from '../browser/sheet';

export type StorePurchase =
  | { status: 'bought'; transactionId: string; receiptData: string }
  | { status: 'cancelled' | 'failed'; error: string };

export type AppStorePurchase = {
  /** Opens the store's sheet. It never rejects. */
  buy(productId: string): Promise<StorePurchase>;
  /** Tell the store that the plan has been switched on; until then it offers the purchase again at every start. */
  finish(transactionId: string): Promise<void>;
};

export const appStorePurchase: AppStorePurchase = {
  buy: async (productId) => {
    const transactionId = `${Date.now()}`;
    const purchase: StorePurchase = {
      status: 'bought',
      transactionId,
      receiptData: btoa(`${productId}:${transactionId}`),
    };
    return askInSheet<StorePurchase>({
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
  },
  finish: async () => {},
};
