import { showSheet } from '../browser/sheet';
import { deviceControls } from '../browser/device';

export type StorePurchaseResult =
  | { status: 'bought'; transactionId: string }
  /** `awaitingApproval` if a parent or the bank has to approve the purchase. The store then charges the user later. */
  | { status: 'cancelled' | 'failed' | 'awaitingApproval'; error: string };

export type AppStore = {
  /** Opens the store's payment sheet. If there is an unfinished purchase of the product, returns that instead. */
  buy(productId: string): Promise<StorePurchaseResult>;
  findUnfinishedPurchaseId(productId: string): Promise<string | undefined>;
  /**
   * Calls the listener when the store charges the user after its sheet has closed. On phones, it's called for other
   * purchases, too. There can only be one listener.
   */
  onLatePayment(listener: () => void): void;
  /**
   * Returns the receipt saved on the phone. If there is none, or with `shouldRefresh`, gets one from the store, which
   * may ask for the user's password. If that fails, returns the purchase's own token, or "".
   */
  getReceipt(transactionId: string, options?: { shouldRefresh?: boolean }): Promise<string>;
  /** Tells the store that the purchase is complete. Until then, the store reports it again at every launch. */
  finish(transactionId: string): Promise<void>;
};

declare module '../browser/device' {
  interface DeviceControls {
    appStore: {
      /** Simulates a parent approving the pending purchase, if there is one. */
      approve(): void;
    };
  }
}

/** The transaction IDs of unfinished purchases, by product ID. As on a phone, they survive a restart of the app. */
const UNFINISHED_KEY = 'appStoreUnfinished';
/** The transaction ID of each product's newest purchase. Finished ones stay, because they still have a receipt. */
const NEWEST_PURCHASES_KEY = 'appStoreReceipt';
/** The ID of the product that a parent has to approve. */
const AWAITING_APPROVAL_KEY = 'appStoreAskedFor';
const getTransactionIds = (storageKey = UNFINISHED_KEY): Record<string, string> =>
  JSON.parse(localStorage.getItem(storageKey) ?? '{}');
const saveTransactionIds = (transactionIds: Record<string, string>, storageKey = UNFINISHED_KEY) =>
  localStorage.setItem(storageKey, JSON.stringify(transactionIds));

function recordPurchase(productId: string): string {
  const transactionId = `${Date.now()}`;
  for (const storageKey of [UNFINISHED_KEY, NEWEST_PURCHASES_KEY])
    saveTransactionIds({ ...getTransactionIds(storageKey), [productId]: transactionId }, storageKey);
  return transactionId;
}

let notifyLatePayment = () => {};

deviceControls.add('appStore', {
  approve: () => {
    const productId = localStorage.getItem(AWAITING_APPROVAL_KEY);
    if (!productId) return;
    localStorage.removeItem(AWAITING_APPROVAL_KEY);
    recordPurchase(productId);
    notifyLatePayment();
  },
});

/** Returns "Strimzo Max" for "strimzo_max". */
const formatProductName = (productId: string) =>
  productId.replaceAll('_', ' ').replace(/\b\w/g, (letter) => letter.toUpperCase());

export const appStorePurchase: AppStore = {
  buy: async (productId) => {
    const unfinishedId = getTransactionIds()[productId];
    if (unfinishedId) return { status: 'bought', transactionId: unfinishedId };
    const choice = await showSheet<'bought' | 'awaitingApproval' | 'failed' | 'cancelled'>({
      title: 'App Store',
      message: `Subscribe to ${formatProductName(productId)}`,
      choices: [
        { text: 'Subscribe', variant: 'main', value: 'bought' },
        { text: 'Ask a parent', variant: 'quiet', value: 'awaitingApproval' },
        { text: 'Make the purchase fail', variant: 'quiet', value: 'failed' },
        { text: 'Cancel', variant: 'quiet', value: 'cancelled' },
      ],
    });
    if (choice === 'bought') return { status: choice, transactionId: recordPurchase(productId) };
    if (choice === 'awaitingApproval') localStorage.setItem(AWAITING_APPROVAL_KEY, productId);
    return { status: choice, error: 'The App Store declined this purchase.' };
  },
  findUnfinishedPurchaseId: async (productId) => getTransactionIds()[productId],
  onLatePayment: (listener) => {
    notifyLatePayment = listener;
  },
  getReceipt: async (transactionId) => {
    const productId = Object.entries(getTransactionIds(NEWEST_PURCHASES_KEY)).find(
      ([, id]) => id === transactionId,
    )?.[0];
    return btoa(`${productId}:${transactionId}`);
  },
  finish: async (transactionId) =>
    saveTransactionIds(
      Object.fromEntries(Object.entries(getTransactionIds()).filter(([, id]) => id !== transactionId)),
    ),
};
