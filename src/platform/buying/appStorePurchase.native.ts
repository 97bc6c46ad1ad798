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

/** The store's pending list keeps renewals forever, but they aren't new purchases. */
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
  // The store only sells products that were fetched first.
  await fetchProducts({ skus: [productId], type: 'subs' });
  // The SDK also emits errors after which the purchase continues, so rely on this result alone.
  const answer = await requestPurchase({ type: 'subs', request: { apple: { sku: productId } } });
  return Array.isArray(answer) ? answer[0] : answer;
}

/** Finds a purchase from this run, or an earlier or finished one whose plan is still active. */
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

/** Receipts refreshed in this run, by transaction ID. Refreshing asks for the password. */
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
      // Reuse an unreported payment, or it would be lost: the store won't sell a plan twice.
      const purchase = (await paidBefore(productId)) ?? (await pay(productId));
      if (!purchase) return { status: 'failed', error: 'The App Store didn’t respond. Please try again.' };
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
    // The receipt on the phone needs no password, but may not exist yet after a first purchase.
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
      // The store offers it again at the next start.
    }
  },
};
