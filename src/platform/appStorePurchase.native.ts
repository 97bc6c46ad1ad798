import {
  fetchProducts,
  finishTransaction,
  getAvailablePurchases,
  initConnection,
  isUserCancelledError,
  purchaseErrorListener,
  purchaseUpdatedListener,
  requestPurchase,
  requestReceiptRefreshIOS,
  type Purchase,
} from 'expo-iap';
import type { AppStorePurchase, BoughtPlan, StorePurchase } from './appStorePurchase';

const unfinished = new Map<string, Purchase>();

async function asBoughtPlan(purchase: Purchase): Promise<BoughtPlan> {
  unfinished.set(purchase.id, purchase);
  return {
    status: 'bought',
    productId: purchase.productId,
    transactionId: purchase.id,
    // The money is paid by now: a receipt that cannot be had must not turn that into a failure.
    receiptData: await requestReceiptRefreshIOS().catch(() => purchase.purchaseToken ?? ''),
  };
}

const failure = (error: unknown): StorePurchase => ({
  status: isUserCancelledError(error) ? 'cancelled' : 'failed',
  error: error instanceof Error ? error.message : String((error as { message?: string }).message ?? error),
});

/** The store reports the end of a purchase through events, not through the call that began it. */
function nextPurchase(productId: string): Promise<Purchase> {
  return new Promise((resolve, reject) => {
    const subscriptions = [
      purchaseUpdatedListener((purchase) => {
        if (purchase.productId === productId) settle(() => resolve(purchase));
      }),
      purchaseErrorListener((error) => settle(() => reject(error))),
    ];
    const settle = (answer: () => void) => {
      subscriptions.forEach((subscription) => subscription.remove());
      answer();
    };
    requestPurchase({ type: 'subs', request: { apple: { sku: productId } } }).catch((error) =>
      settle(() => reject(error)),
    );
  });
}

export const appStorePurchase: AppStorePurchase = {
  products: async (ids) => {
    try {
      await initConnection();
      const products = (await fetchProducts({ skus: ids, type: 'subs' })) ?? [];
      return products.map(({ id, title, displayPrice }) => ({ id, title, price: displayPrice }));
    } catch {
      return [];
    }
  },
  buy: async (productId) => {
    try {
      await initConnection();
      // The store sells only what it has been asked about before.
      await fetchProducts({ skus: [productId], type: 'subs' });
      return await asBoughtPlan(await nextPurchase(productId));
    } catch (error) {
      return failure(error);
    }
  },
  finish: async (transactionId) => {
    try {
      // A plan can be switched on in a later run than it was bought in.
      const purchase =
        unfinished.get(transactionId) ??
        ((await initConnection()) && (await getAvailablePurchases()).find(({ id }) => id === transactionId));
      if (purchase) await finishTransaction({ purchase, isConsumable: false });
      unfinished.delete(transactionId);
    } catch {
      // The store asks again at the next start.
    }
  },
  restore: async () => {
    try {
      await initConnection();
      return await Promise.all((await getAvailablePurchases()).map(asBoughtPlan));
    } catch {
      return [];
    }
  },
};
