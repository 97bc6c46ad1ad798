import { askInSheet } from '../browser/sheet';
import { device } from '../browser/device';

export type StorePurchase =
  | { status: 'bought'; transactionId: string }
  /** `waiting` when somebody else has to allow it: a parent, or the bank. The store takes the money then. */
  | { status: 'cancelled' | 'failed' | 'waiting'; error: string };

export type AppStorePurchase = {
  /** Opens the store's sheet. What has been paid before without anybody telling the server is not paid again. */
  buy(productId: string): Promise<StorePurchase>;
  /** The purchase that has been paid without anybody telling the server; nothing when there is none. */
  paidBefore(productId: string): Promise<string | undefined>;
  /** Calls when the store has taken money after its sheet had closed. It can be asked for again and again. */
  onPaidLater(listener: () => void): void;
  /** What proves the purchase. For a new one, in place of what the server has refused, the store wants the password. */
  receipt(transactionId: string, wantsNew: boolean): Promise<string>;
  /** Tell the store that the plan has been switched on; until then it offers the purchase again at every start. */
  finish(transactionId: string): Promise<void>;
};

declare module '../browser/device' {
  interface DeviceControls {
    appStore: {
      /** What a parent does who has been asked. */
      approve(): void;
    };
  }
}

// What the store has sold, by product. It outlives the app, as on a phone.
/** Nobody has told the server of these. */
const UNFINISHED = 'appStoreUnfinished';
/** The newest purchase of each product. */
const RECEIPT = 'appStoreReceipt';
const ASKED_FOR = 'appStoreAskedFor';
const sold = (place = UNFINISHED): Record<string, string> => JSON.parse(localStorage.getItem(place) ?? '{}');
const keepSold = (purchases: Record<string, string>, place = UNFINISHED) =>
  localStorage.setItem(place, JSON.stringify(purchases));

function sell(productId: string): string {
  const transactionId = `${Date.now()}`;
  for (const place of [UNFINISHED, RECEIPT]) keepSold({ ...sold(place), [productId]: transactionId }, place);
  return transactionId;
}

let tellPaidLater = () => {};

device.add('appStore', {
  approve: () => {
    const productId = localStorage.getItem(ASKED_FOR);
    if (!productId) return;
    localStorage.removeItem(ASKED_FOR);
    sell(productId);
    tellPaidLater();
  },
});

/** "Strimzo Max" for "strimzo_max". */
const nameOf = (productId: string) =>
  productId.replaceAll('_', ' ').replace(/\b\w/g, (letter) => letter.toUpperCase());

export const appStorePurchase: AppStorePurchase = {
  buy: async (productId) => {
    const before = sold()[productId];
    if (before) return { status: 'bought', transactionId: before };
    const choice = await askInSheet<'bought' | 'waiting' | 'failed' | 'cancelled'>({
      title: 'App Store',
      message: `Subscribe to ${nameOf(productId)}`,
      choices: [
        { text: 'Subscribe', look: 'main', answer: 'bought' },
        { text: 'Ask a parent', look: 'quiet', answer: 'waiting' },
        { text: 'Let the purchase fail', look: 'quiet', answer: 'failed' },
        { text: 'Cancel', look: 'quiet', answer: 'cancelled' },
      ],
    });
    if (choice === 'bought') return { status: choice, transactionId: sell(productId) };
    if (choice === 'waiting') localStorage.setItem(ASKED_FOR, productId);
    return { status: choice, error: 'The store refused the purchase' };
  },
  paidBefore: async (productId) => sold()[productId],
  onPaidLater: (listener) => {
    tellPaidLater = listener;
  },
  receipt: async (transactionId) => {
    const productId = Object.entries(sold(RECEIPT)).find(([, id]) => id === transactionId)?.[0];
    return btoa(`${productId}:${transactionId}`);
  },
  finish: async (transactionId) =>
    keepSold(Object.fromEntries(Object.entries(sold()).filter(([, id]) => id !== transactionId))),
};
