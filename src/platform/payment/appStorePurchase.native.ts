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
import type { AppStore, StorePurchaseResult } from './appStorePurchase';
import { withFallback, callSdk } from '../sdkErrors';

const unfinishedPurchases = new Map<string, Purchase>();

/** The store's list of unfinished purchases also contains renewals, because the app never finishes those. */
const isValidNewPurchase = ({ revocationDateIOS, expirationDateIOS, transactionReasonIOS }: PurchaseIOS) =>
  !revocationDateIOS && transactionReasonIOS !== 'RENEWAL' && (expirationDateIOS ?? Infinity) > Date.now();

async function findUnfinishedPurchase(productId: string): Promise<Purchase | undefined> {
  await initConnection();
  const transactions = await getPendingTransactionsIOS().catch(fallbackTo([]));
  const purchase = transactions.find(
    (transaction) => transaction.productId === productId && isValidNewPurchase(transaction),
  );
  if (purchase) unfinishedPurchases.set(purchase.id, purchase);
  return purchase;
}

async function requestPayment(productId: string): Promise<Purchase | null | undefined> {
  // The store only sells products that were fetched first.
  await fetchProducts({ skus: [productId], type: 'subs' });
  // Ignore the SDK's error events, because the purchase may continue after one. Rely on this result only.
  const result = await requestPurchase({ type: 'subs', request: { apple: { sku: productId } } });
  return Array.isArray(result) ? result[0] : result;
}

/** Finds an unfinished purchase, or one whose plan is still active. */
async function findPurchase(transactionId: string): Promise<Purchase | undefined> {
  const unfinishedPurchase = unfinishedPurchases.get(transactionId);
  if (unfinishedPurchase) return unfinishedPurchase;
  await initConnection();
  return (await getAvailablePurchases()).find(({ id }) => id === transactionId);
}

const STATUS_BY_ERROR: Partial<Record<`${ErrorCode}`, 'cancelled' | 'awaitingApproval'>> = {
  'user-cancelled': 'cancelled',
  'deferred-payment': 'awaitingApproval',
  pending: 'awaitingApproval',
};

function toErrorResult(error: unknown): StorePurchaseResult {
  const { code, message } = (error ?? {}) as { code?: `${ErrorCode}`; message?: string };
  const status = (code && STATUS_BY_ERROR[code]) || 'failed';
  if (status === 'failed') logSdkError(error);
  return { status, error: message || TRY_AGAIN };
}

/** The receipts refreshed since the app started, by transaction ID. Each refresh may ask for the user's password. */
const refreshedReceipts = new Map<string, Promise<string>>();

function refreshReceipt(transactionId: string): Promise<string> {
  const receipt = refreshedReceipts.get(transactionId) ?? withFallback(() => requestReceiptRefreshIOS(), '');
  refreshedReceipts.set(transactionId, receipt);
  return receipt;
}

let isListening = false;

export const appStorePurchase: AppStore = {
  buy: async (productId) => {
    try {
      // Reuse an unfinished purchase. It would be lost otherwise, because the store doesn't sell an active plan again.
      const purchase = (await findUnfinishedPurchase(productId)) ?? (await requestPayment(productId));
      if (!purchase) return { status: 'failed', error: 'The App Store didn’t respond. Please try again.' };
      unfinishedPurchases.set(purchase.id, purchase);
      return { status: 'bought', transactionId: purchase.id };
    } catch (error) {
      return toErrorResult(error);
    }
  },
  findUnfinishedPurchaseId: async (productId) =>
    (await withFallback(() => findUnfinishedPurchase(productId), undefined))?.id,
  onLatePayment: (listener) => {
    if (isListening) return;
    isListening = true;
    callSdk(() => purchaseUpdatedListener(listener));
  },
  getReceipt: async (transactionId, { shouldRefresh = false } = {}) => {
    // Reading the saved receipt needs no password, but after the first purchase, there may not be a receipt yet.
    const savedReceipt = !shouldRefresh && (await withFallback(() => getReceiptDataIOS(), ''));
    const receipt = savedReceipt || (await refreshReceipt(transactionId));
    return (
      receipt || ((await withFallback(() => findPurchase(transactionId), undefined))?.purchaseToken ?? '')
    );
  },
  finish: async (transactionId) => {
    try {
      const purchase = await findPurchase(transactionId);
      if (purchase) await finishTransaction({ purchase, isConsumable: false });
      unfinishedPurchases.delete(transactionId);
    } catch (error) {
      logSdkError(error);
      // There's no need to retry, because the store reports the purchase again at the next launch.
    }
  },
};
