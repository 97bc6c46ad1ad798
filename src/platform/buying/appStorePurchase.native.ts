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
import { logSdkError, fallbackTo } from '@/utils/caughtErrors';
import { TRY_AGAIN } from '@/utils/flashMessages';
import type { AppStorePurchase, StorePurchase } from './appStorePurchase';
import { withFallback, ignoreErrors } from '../sdkErrors';

const unfinished = new Map<string, Purchase>();

/** The store's pending list keeps renewals forever, but they aren't new purchases. */
const isValidNewPurchase = ({ revocationDateIOS, expirationDateIOS, transactionReasonIOS }: PurchaseIOS) =>
  !revocationDateIOS && transactionReasonIOS !== 'RENEWAL' && (expirationDateIOS ?? Infinity) > Date.now();

async function findUnfinishedPurchase(productId: string): Promise<Purchase | undefined> {
  await initConnection();
  const waiting = await getPendingTransactionsIOS().catch(fallbackTo([]));
  const purchase = waiting.find((one) => one.productId === productId && isValidNewPurchase(one));
  if (purchase) unfinished.set(purchase.id, purchase);
  return purchase;
}

async function requestPayment(productId: string): Promise<Purchase | null | undefined> {
  // The store only sells products that were fetched first.
  await fetchProducts({ skus: [productId], type: 'subs' });
  // The SDK also emits errors after which the purchase continues, so rely on this result alone.
  const answer = await requestPurchase({ type: 'subs', request: { apple: { sku: productId } } });
  return Array.isArray(answer) ? answer[0] : answer;
}

/** Finds a purchase from this run, or an earlier or finished one whose plan is still active. */
async function findPurchase(transactionId: string): Promise<Purchase | undefined> {
  const known = unfinished.get(transactionId);
  if (known) return known;
  await initConnection();
  return (await getAvailablePurchases()).find(({ id }) => id === transactionId);
}

const STATUS_BY_ERROR: Partial<Record<`${ErrorCode}`, 'cancelled' | 'waiting'>> = {
  'user-cancelled': 'cancelled',
  'deferred-payment': 'waiting',
  pending: 'waiting',
};

function failure(error: unknown): StorePurchase {
  const { code, message } = (error ?? {}) as { code?: `${ErrorCode}`; message?: string };
  const status = (code && STATUS_BY_ERROR[code]) || 'failed';
  if (status === 'failed') logSdkError(error);
  return { status, error: message || TRY_AGAIN };
}

/** Receipts refreshed in this run, by transaction ID. Refreshing asks for the password. */
const refreshedReceipts = new Map<string, Promise<string>>();

function refresh(transactionId: string): Promise<string> {
  const receipt = refreshedReceipts.get(transactionId) ?? withFallback(() => requestReceiptRefreshIOS(), '');
  refreshedReceipts.set(transactionId, receipt);
  return receipt;
}

let isListening = false;

export const appStorePurchase: AppStorePurchase = {
  buy: async (productId) => {
    try {
      // Reuse an unreported payment, or it would be lost: the store won't sell a plan twice.
      const purchase = (await findUnfinishedPurchase(productId)) ?? (await requestPayment(productId));
      if (!purchase) return { status: 'failed', error: 'The App Store didn’t respond. Please try again.' };
      unfinished.set(purchase.id, purchase);
      return { status: 'bought', transactionId: purchase.id };
    } catch (error) {
      return failure(error);
    }
  },
  paidBefore: async (productId) =>
    (await withFallback(() => findUnfinishedPurchase(productId), undefined))?.id,
  onPaidLater: (listener) => {
    if (isListening) return;
    isListening = true;
    ignoreErrors(() => purchaseUpdatedListener(listener));
  },
  receipt: async (transactionId, wantsNew) => {
    // The receipt on the phone needs no password, but may not exist yet after a first purchase.
    const known = !wantsNew && (await withFallback(() => getReceiptDataIOS(), ''));
    const receipt = known || (await refresh(transactionId));
    return (
      receipt || ((await withFallback(() => findPurchase(transactionId), undefined))?.purchaseToken ?? '')
    );
  },
  finish: async (transactionId) => {
    try {
      const purchase = await findPurchase(transactionId);
      if (purchase) await finishTransaction({ purchase, isConsumable: false });
      unfinished.delete(transactionId);
    } catch (error) {
      logSdkError(error);
      // The store offers it again at the next start.
    }
  },
};
