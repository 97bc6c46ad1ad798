import {
  fetchProducts,
  finishTransaction,
  getAvailablePurchases,
  getPendingTransactionsIOS,
  getReceiptDataIOS,
  initConnection,
  requestPurchase,
  requestReceiptRefreshIOS,
  type ErrorCode,
  type Purchase,
} from 'expo-iap';
import { TRY_AGAIN } from '@/utils/flashMessages';
import type { AppStorePurchase, StorePurchase } from './appStorePurchase';

const unfinished = new Map<string, Purchase>();

/** The money is paid by now: a receipt that cannot be had must not turn that into a failure. */
async function receiptOf({ purchaseToken }: Purchase): Promise<string> {
  const attempts = [
    // Only a fresh one is sure to hold this purchase, but the person can refuse to give their password for it.
    requestReceiptRefreshIOS,
    getReceiptDataIOS,
  ];
  for (const attempt of attempts) {
    const receipt = await attempt().catch(() => '');
    if (receipt) return receipt;
  }
  return purchaseToken ?? '';
}

/**
 * What has been paid in a run of the app that ended before anybody was told. The store would not sell it again, and the
 * person would have paid for nothing.
 */
async function paidBefore(productId: string): Promise<Purchase | undefined> {
  const waiting = await getPendingTransactionsIOS().catch(() => []);
  return waiting.find(
    (purchase) =>
      purchase.productId === productId &&
      !purchase.revocationDateIOS &&
      (purchase.expirationDateIOS ?? Infinity) > Date.now(),
  );
}

async function pay(productId: string): Promise<Purchase | null | undefined> {
  // The store sells only what it has been asked about before.
  await fetchProducts({ skus: [productId], type: 'subs' });
  // The SDK's events also tell of errors after which the purchase goes on, so only this answer counts.
  const answer = await requestPurchase({ type: 'subs', request: { apple: { sku: productId } } });
  return Array.isArray(answer) ? answer[0] : answer;
}

const CANCELLED: `${ErrorCode}` = 'user-cancelled';

function failure(error: unknown): StorePurchase {
  const { code, message } = (error ?? {}) as { code?: string; message?: string };
  return { status: code === CANCELLED ? 'cancelled' : 'failed', error: message || TRY_AGAIN };
}

export const appStorePurchase: AppStorePurchase = {
  buy: async (productId) => {
    try {
      await initConnection();
      const purchase = (await paidBefore(productId)) ?? (await pay(productId));
      if (!purchase) return { status: 'failed', error: 'The store did not answer' };
      unfinished.set(purchase.id, purchase);
      return {
        status: 'bought',
        transactionId: purchase.id,
        receiptData: await receiptOf(purchase),
      };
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
};
