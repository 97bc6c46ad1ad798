import { showSheet } from '../browser/sheet';
import { device } from '../browser/device';

export type StorePurchase =
  | { status: 'bought'; transactionId: string }
  /** `waiting` if a parent or the bank has to approve the purchase. The store charges the user when they do. */
  | { status: 'cancelled' | 'failed' | 'waiting'; error: string };

export type AppStorePurchase = {
  /**
   * Opens the store's sheet. If there is an unfinished payment for the product, returns that instead of charging again.
   */
  buy(productId: string): Promise<StorePurchase>;
  /** Returns the transaction ID of an unfinished payment for the product, if there is one. */
  paidBefore(productId: string): Promise<string | undefined>;
  /** Calls the listener if the store charges the user after its sheet has closed. Safe to call more than once. */
  onPaidLater(listener: () => void): void;
  /** Returns the receipt. `wantsNew` asks for another one if the server refused it, which may require the password. */
  receipt(transactionId: string, wantsNew: boolean): Promise<string>;
  /** Tells the store that the purchase is settled. Until then, the store offers it again at every start. */
  finish(transactionId: string): Promise<void>;
};

declare module '../browser/device' {
  interface DeviceControls {
    appStore: {
      /** Simulates the approval of a parent who was asked. */
      approve(): void;
    };
  }
}

// The store's purchases, keyed by product ID. They survive a restart of the app, as on a phone.
const UNFINISHED_KEY = 'appStoreUnfinished';
/** The newest purchase of each product. */
const RECEIPT_KEY = 'appStoreReceipt';
const AWAITING_APPROVAL_KEY = 'appStoreAskedFor';
const getPurchases = (place = UNFINISHED_KEY): Record<string, string> =>
  JSON.parse(localStorage.getItem(place) ?? '{}');
const savePurchases = (purchases: Record<string, string>, place = UNFINISHED_KEY) =>
  localStorage.setItem(place, JSON.stringify(purchases));

function recordPurchase(productId: string): string {
  const transactionId = `${Date.now()}`;
  for (const place of [UNFINISHED_KEY, RECEIPT_KEY])
    savePurchases({ ...getPurchases(place), [productId]: transactionId }, place);
  return transactionId;
}

let reportLatePayment = () => {};

device.add('appStore', {
  approve: () => {
    const productId = localStorage.getItem(AWAITING_APPROVAL_KEY);
    if (!productId) return;
    localStorage.removeItem(AWAITING_APPROVAL_KEY);
    recordPurchase(productId);
    reportLatePayment();
  },
});

/** "Strimzo Max" for "strimzo_max". */
const nameOf = (productId: string) =>
  productId.replaceAll('_', ' ').replace(/\b\w/g, (letter) => letter.toUpperCase());

export const appStorePurchase: AppStorePurchase = {
  buy: async (productId) => {
    const before = getPurchases()[productId];
    if (before) return { status: 'bought', transactionId: before };
    const choice = await showSheet<'bought' | 'waiting' | 'failed' | 'cancelled'>({
      title: 'App Store',
      message: `Subscribe to ${nameOf(productId)}`,
      choices: [
        { text: 'Subscribe', look: 'main', answer: 'bought' },
        { text: 'Ask a parent', look: 'quiet', answer: 'waiting' },
        { text: 'Make the purchase fail', look: 'quiet', answer: 'failed' },
        { text: 'Cancel', look: 'quiet', answer: 'cancelled' },
      ],
    });
    if (choice === 'bought') return { status: choice, transactionId: recordPurchase(productId) };
    if (choice === 'waiting') localStorage.setItem(AWAITING_APPROVAL_KEY, productId);
    return { status: choice, error: 'The App Store declined this purchase.' };
  },
  paidBefore: async (productId) => getPurchases()[productId],
  onPaidLater: (listener) => {
    reportLatePayment = listener;
  },
  receipt: async (transactionId) => {
    const productId = Object.entries(getPurchases(RECEIPT_KEY)).find(([, id]) => id === transactionId)?.[0];
    return btoa(`${productId}:${transactionId}`);
  },
  finish: async (transactionId) =>
    savePurchases(
      Object.fromEntries(Object.entries(getPurchases()).filter(([, id]) => id !== transactionId)),
    ),
};
