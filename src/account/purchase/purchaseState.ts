import type { PaymentRecord, UserSubscription } from '@/constants/records';

/** What somebody wants to buy, and for which account. */
export type PlanWish = {
  planCode: string;
  planName: string;
  /** What the page has shown, in whole money; nothing where a store names its own price. */
  price?: number;
  coupon?: string;
  /** The plan that the buyer has agreed to give up, by its code. */
  givesUp?: string;
  clientId: string;
};

/** Money that has been paid, until the server has switched the plan on. It outlives the app's run. */
export type Payment = Required<Omit<PaymentRecord, 'termBefore' | 'isGuests'>> &
  Pick<PaymentRecord, 'termBefore' | 'isGuests'>;

export type Purchase =
  | { step: 'none' }
  /** The server prepares the order, and then somebody pays it. */
  | { step: 'ordering' | 'paying'; wish: PlanWish }
  /** The server asks for another price than the page has shown, or the buyer has a plan that would end. */
  | { step: 'asking'; wish: PlanWish; price?: number; present?: UserSubscription }
  /** Paid; the server is being told. `isLate` when it could not be told at the last try. */
  | { step: 'reporting'; payment: Payment; isLate: boolean }
  | { step: 'bought'; payment: Payment }
  /** Nothing was bought. */
  | { step: 'ended'; reason: NoPurchase | 'refused'; message: string };

/** Why somebody has not paid: `owned` when the plan is theirs already. */
export type NoPurchase = 'cancelled' | 'failed' | 'signInExpired' | 'owned';

export type PurchaseEvent =
  | { type: 'priceTapped'; wish: PlanWish }
  | { type: 'orderArrived'; wish: PlanWish; price?: number; present?: UserSubscription }
  | { type: 'agreed' }
  | { type: 'paid' | 'olderPaymentFound'; payment: Payment }
  | { type: 'notPaid'; wish: PlanWish; reason: NoPurchase; message: string }
  | { type: 'reportLost' }
  | { type: 'tryNowPressed' }
  | { type: 'reportAccepted' }
  | { type: 'reportRefused'; message: string }
  /** The buyer has signed out. Their payment waits on the device until they are back. */
  | { type: 'buyerGone'; payment: Payment }
  | { type: 'pageLeft' };

/** Answers the same purchase when the event changes nothing, such as a second tap on the price. */
export function purchaseAfter(purchase: Purchase, event: PurchaseEvent): Purchase {
  switch (event.type) {
    case 'priceTapped':
      // Somebody can have left an order under the page of a link, and what they tap now is what they want.
      return isUnderWay(purchase) ? purchase : { step: 'ordering', wish: event.wish };
    case 'orderArrived': {
      if (!isAbout(purchase, event.wish) || purchase.step !== 'ordering') return purchase;
      const { wish, price = wish.price, present } = event;
      return price === wish.price && present?.plan_code === wish.givesUp
        ? { step: 'paying', wish }
        : { step: 'asking', wish, price, present };
    }
    case 'agreed': {
      if (purchase.step !== 'asking') return purchase;
      const { wish, price, present } = purchase;
      return { step: 'ordering', wish: { ...wish, price, givesUp: present?.plan_code } };
    }
    case 'paid':
      // Whatever has happened meanwhile: money that was paid is reported.
      return { step: 'reporting', payment: event.payment, isLate: false };
    case 'olderPaymentFound':
      // It comes before a new order, so that nobody pays twice for one plan.
      return isOver(purchase) || purchase.step === 'ordering'
        ? { step: 'reporting', payment: event.payment, isLate: false }
        : purchase;
    case 'notPaid':
      return isAbout(purchase, event.wish)
        ? { step: 'ended', reason: event.reason, message: event.message }
        : purchase;
    case 'reportLost':
      return purchase.step === 'reporting' && !purchase.isLate ? { ...purchase, isLate: true } : purchase;
    case 'tryNowPressed':
      return purchase.step === 'reporting' ? { ...purchase, isLate: false } : purchase;
    case 'reportAccepted':
      return purchase.step === 'reporting' ? { step: 'bought', payment: purchase.payment } : purchase;
    case 'reportRefused':
      return purchase.step === 'reporting'
        ? { step: 'ended', reason: 'refused', message: event.message }
        : purchase;
    case 'buyerGone':
      return isReporting(purchase, event.payment) ? NO_PURCHASE : purchase;
    case 'pageLeft':
      // Before somebody has begun to pay there is nothing to wait for.
      return isUnderWay(purchase) ? purchase : NO_PURCHASE;
  }
}

export const NO_PURCHASE: Purchase = { step: 'none' };

/** An answer can come when the next purchase has begun. */
const isAbout = (purchase: Purchase, wish: PlanWish) => 'wish' in purchase && purchase.wish === wish;

/** Whether it is this payment that the server is being told of, and not that of the next buyer. */
export const isReporting = (purchase: Purchase, payment: Payment) =>
  purchase.step === 'reporting' && purchase.payment === payment;

const isOver = ({ step }: Purchase) => step === 'none' || step === 'bought' || step === 'ended';

/** Whether somebody is paying, or has paid and the server is being told. */
const isUnderWay = ({ step }: Purchase) => step === 'paying' || step === 'reporting';
