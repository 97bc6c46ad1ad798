import {
  fetchProducts,
  finishTransaction,
  getAvailablePurchases,
  getPendingTransactionsIOS,
  getReceiptDataIOS,
  initConnection,
  purchaseUpdatedListener,
  requestPurchase,
  requestReceiptRefreshIOS,
  type ErrorCode,
  type Purchase,
  type PurchaseIOS,
} from 'expo-iap';
import { noteOutside, otherwise } from '@/utils/caught';
import { TRY_AGAIN } from '@/utils/flashMessages';
import type { AppStorePurchase, StorePurchase } from './appStorePurchase';
import { orElse, quietly } from '../quietly';

const unfinished = new Map<string, Purchase>();

/** Terms by which the store has renewed a plan are on its list for good. Nobody has bought anything with them. */
const isStillGood = ({ revocationDateIOS, expirationDateIOS, transactionReasonIOS }: PurchaseIOS) =>
  !revocationDateIOS && transactionReasonIOS !== 'RENEWAL' && (expirationDateIOS ?? Infinity) > Date.now();

async function paidBefore(productId: string): Promise<Purchase | undefined> {
  await initConnection();
  const waiting = await getPendingTransactionsIOS().catch(otherwise([]));
  const purchase = waiting.find((one) => one.productId === productId && isStillGood(one));
  if (purchase) unfinished.set(purchase.id, purchase);
  return purchase;
}

async function pay(productId: string): Promise<Purchase | null | undefined> {
  // The store sells only what it has been asked about before.
  await fetchProducts({ skus: [productId], type: 'subs' });
  // The SDK's events also tell of errors after which the purchase goes on, so only this answer counts.
  const answer = await requestPurchase({ type: 'subs', request: { apple: { sku: productId } } });
  return Array.isArray(answer) ? answer[0] : answer;
}

/** One of this run, or one that is finished or of an earlier run, as long as its plan is good. */
async function purchaseWith(transactionId: string): Promise<Purchase | undefined> {
  const known = unfinished.get(transactionId);
  if (known) return known;
  await initConnection();
  return (await getAvailablePurchases()).find(({ id }) => id === transactionId);
}

const STATUS_OF: Partial<Record<`${ErrorCode}`, 'cancelled' | 'waiting'>> = {
  'user-cancelled': 'cancelled',
  'deferred-payment': 'waiting',
  pending: 'waiting',
};

function failure(error: unknown): StorePurchase {
  const { code, message } = (error ?? {}) as { code?: `${ErrorCode}`; message?: string };
  const status = (code && STATUS_OF[code]) || 'failed';
  if (status === 'failed') noteOutside(error);
  return { status, error: message || TRY_AGAIN };
}

/** Fresh receipts of this run, by the purchase for which the person gave their password. */
const refreshed = new Map<string, Promise<string>>();

function refresh(transactionId: string): Promise<string> {
  const receipt = refreshed.get(transactionId) ?? orElse(() => requestReceiptRefreshIOS(), '');
  refreshed.set(transactionId, receipt);
  return receipt;
}

let isListening = false;

export const appStorePurchase: AppStorePurchase = {
  buy: async (productId) => {
    try {
      // The store would not sell it again, and the person would have paid for nothing.
      const purchase = (await paidBefore(productId)) ?? (await pay(productId));
      if (!purchase) return { status: 'failed', error: 'The store did not answer' };
      unfinished.set(purchase.id, purchase);
      return { status: 'bought', transactionId: purchase.id };
    } catch (error) {
      return failure(error);
    }
  },
  paidBefore: async (productId) => (await orElse(() => paidBefore(productId), undefined))?.id,
  onPaidLater: (listener) => {
    if (isListening) return;
    isListening = true;
    quietly(() => purchaseUpdatedListener(listener));
  },
  receipt: async (transactionId, wantsNew) => {
    // The one on the phone needs no password. A first purchase can come before there is any.
    const known = !wantsNew && (await orElse(() => getReceiptDataIOS(), ''));
    const receipt = known || (await refresh(transactionId));
    return receipt || ((await orElse(() => purchaseWith(transactionId), undefined))?.purchaseToken ?? '');
  },
  finish: async (transactionId) => {
    try {
      const purchase = await purchaseWith(transactionId);
      if (purchase) await finishTransaction({ purchase, isConsumable: false });
      unfinished.delete(transactionId);
    } catch (error) {
      noteOutside(error);
      // The store asks again at the next start.
    }
  },
};
