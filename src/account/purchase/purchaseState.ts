import type { PaymentRecord, ProviderRecord, TitleRecord, UserSubscription } from '@/constants/records';

/** What somebody wants to buy, and for which account. */
export type PlanWish = {
  planCode: string;
  planName: string;
  /** What the page has shown, in whole money; nothing where a store names its own price. */
  price?: number;
  /** The sign in front of that price. */
  currency?: string;
  coupon?: string;
  /** For how long one payment is. */
  duration?: string | number;
  /** What is in the plan. */
  services?: ProviderRecord[];
  /** The title or match that they want to watch with it. */
  title?: TitleRecord;
  /** The plan that the buyer has agreed to give up, by its code. */
  givesUp?: string;
  clientId: string;
};

type NeededOfPayment = 'id' | 'planCode' | 'planName' | 'clientId' | 'reportTo';

/**
 * A purchase from before somebody can pay until the server has the last word. It outlives the app's run. With a receipt
 * it has been paid; without one it may have been.
 */
export type Payment = Required<Pick<PaymentRecord, NeededOfPayment>> & Omit<PaymentRecord, NeededOfPayment>;

/** Paid in the App Store, and not through the gateway. */
export const isOfStore = ({ reportTo }: Payment): boolean => reportTo !== 'gateway';

/** Paid by a guest, and reported for the account that they have signed in with. */
export const isTakenAlong = ({ guestId, clientId }: Payment): boolean => !!guestId && guestId !== clientId;

/**
 * The steps of a purchase. One that an earlier run or a guest has left open begins with `settling`.
 *
 *     none -> ordering -> paying -> settling -> bought, or ended with a reason
 *               ^  |
 *               |  v
 *              asking
 */
export type Purchase =
  | { step: 'none' }
  /** The server prepares the order, and then somebody pays it. */
  | { step: 'ordering' | 'paying'; wish: PlanWish }
  /** The server asks for another price than the page has shown, or the buyer has a plan that would end. */
  | { step: 'asking'; wish: PlanWish; price?: number; currency?: string; present?: UserSubscription }
  /** Nobody can pay it any more, and the server is asked what has become of it. `isLate` when it could not say. */
  | { step: 'settling'; payment: Payment; isLate: boolean }
  | { step: 'bought'; payment: Payment }
  /** Nothing was bought. */
  | { step: 'ended'; reason: NoPurchase; message: string };

/**
 * Why somebody has bought nothing: `owned` when the plan is theirs already, `waiting` when somebody else has to allow
 * it, `refused` when they have paid and the server does not take it, `leftWithGuest` when it does not move the plan that
 * they have bought without an account, `unheard` when nobody has ever told of a payment.
 */
export type NoPurchase =
  'cancelled' | 'failed' | 'signInExpired' | 'owned' | 'waiting' | 'refused' | 'leftWithGuest' | 'unheard';

/** Whether the server asks for more than the page has shown, or for other money. Nobody minds to pay less. */
export const isDearer = (wish: PlanWish, price?: number, currency = wish.currency): boolean =>
  currency !== wish.currency || (price !== undefined && price > (wish.price ?? -1));

export type PurchaseEvent =
  | { type: 'priceTapped'; wish: PlanWish }
  | { type: 'orderArrived'; wish: PlanWish; price?: number; currency?: string; present?: UserSubscription }
  | { type: 'agreed' }
  | { type: 'sheetClosed' | 'olderPaymentFound'; payment: Payment }
  /** It was over before anybody knew, and the new one can begin. */
  | { type: 'olderPaymentOver'; payment: Payment; wish: PlanWish }
  | { type: 'notOrdered'; wish: PlanWish; reason: NoPurchase; message: string }
  | { type: 'stillOpen' }
  | { type: 'tryNowPressed' }
  | { type: 'planArrived' }
  | { type: 'notBought'; reason: NoPurchase; message: string }
  /** The buyer has signed out, or says that they have not paid. */
  | { type: 'givenUp'; payment: Payment }
  | { type: 'pageLeft' };

/** Answers the same purchase when the event changes nothing, such as a second tap on the price. */
export function purchaseAfter(purchase: Purchase, event: PurchaseEvent): Purchase {
  switch (event.type) {
    case 'priceTapped':
      // Somebody can have left an order under the page of a link, and what they tap now is what they want.
      return isUnderWay(purchase) ? purchase : { step: 'ordering', wish: event.wish };
    case 'orderArrived': {
      if (!isAbout(purchase, event.wish) || purchase.step !== 'ordering') return purchase;
      const { wish, price = wish.price, currency = wish.currency, present } = event;
      return !isDearer(wish, price, currency) && present?.plan_code === wish.givesUp
        ? { step: 'paying', wish }
        : { step: 'asking', wish, price, currency, present };
    }
    case 'agreed': {
      if (purchase.step !== 'asking') return purchase;
      const { wish, price, currency, present } = purchase;
      return { step: 'ordering', wish: { ...wish, price, currency, givesUp: present?.plan_code } };
    }
    case 'sheetClosed':
      // Whatever has happened meanwhile: money can have gone.
      return { step: 'settling', payment: event.payment, isLate: false };
    case 'olderPaymentFound':
      // It comes before a new order, so that nobody pays twice for one plan.
      return isOver(purchase) || purchase.step === 'ordering'
        ? { step: 'settling', payment: event.payment, isLate: false }
        : purchase;
    case 'olderPaymentOver':
      // Whoever had to wait for it is asked anew, and no sheet comes up by itself.
      return isSettling(purchase, event.payment) && !purchase.isLate
        ? { step: 'ordering', wish: event.wish }
        : purchase;
    case 'notOrdered':
      return isAbout(purchase, event.wish)
        ? { step: 'ended', reason: event.reason, message: event.message }
        : purchase;
    case 'stillOpen':
      return purchase.step === 'settling' && !purchase.isLate ? { ...purchase, isLate: true } : purchase;
    case 'tryNowPressed':
      return purchase.step === 'settling' ? { ...purchase, isLate: false } : purchase;
    case 'planArrived':
      return purchase.step === 'settling' ? { step: 'bought', payment: purchase.payment } : purchase;
    case 'notBought':
      return purchase.step === 'settling'
        ? { step: 'ended', reason: event.reason, message: event.message }
        : purchase;
    case 'givenUp':
      return isSettling(purchase, event.payment) ? NO_PURCHASE : purchase;
    case 'pageLeft':
      // Before somebody has begun to pay there is nothing to wait for.
      return isUnderWay(purchase) ? purchase : NO_PURCHASE;
  }
}

export const NO_PURCHASE: Purchase = { step: 'none' };

/** An answer can come when the next purchase has begun. */
const isAbout = (purchase: Purchase, wish: PlanWish) => 'wish' in purchase && purchase.wish === wish;

type Settling = Extract<Purchase, { step: 'settling' }>;

/** Whether it is this payment that the server is asked about, and not that of the next buyer. */
export const isSettling = (purchase: Purchase, payment: Payment): purchase is Settling =>
  purchase.step === 'settling' && purchase.payment === payment;

export const isOver = ({ step }: Purchase) => step === 'none' || step === 'bought' || step === 'ended';

/** Whether somebody is paying, or can have paid and the server is being asked. */
const isUnderWay = ({ step }: Purchase) => step === 'paying' || step === 'settling';
