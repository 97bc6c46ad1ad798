import type { PaymentRecord, ProviderRecord, TitleRecord, UserSubscription } from '@/constants/records';

export type PlanSelection = {
  planCode: string;
  planName: string;
  /** The price shown on the page, in the main currency unit: rupees, not paise. Undefined if the plan has none. */
  price?: number;
  /** The currency symbol of that price. */
  currency?: string;
  coupon?: string;
  /** How long the plan lasts after one payment. */
  duration?: string | number;
  services?: ProviderRecord[];
  titleToWatch?: TitleRecord;
  /** The code of the plan that the buyer agreed to give up. */
  givesUp?: string;
  clientId: string;
};

type RequiredPaymentKey = 'id' | 'planCode' | 'planName' | 'clientId' | 'reportTo';

/**
 * A purchase, as the app saves it on the device before the user can pay. If it has a receipt, the user has paid. If
 * not, they may have.
 */
export type Payment = Required<Pick<PaymentRecord, RequiredPaymentKey>> &
  Omit<PaymentRecord, RequiredPaymentKey>;

/** Whether the payment goes through the App Store instead of the gateway. */
export const isAppStorePayment = ({ reportTo }: Payment): boolean => reportTo !== 'gateway';

/** Whether the user paid as a guest, and has signed in to an account since. */
export const isGuestTransfer = ({ guestId, clientId }: Payment): boolean => !!guestId && guestId !== clientId;

/**
 * The steps of a purchase. If the order fails, `ordering` leads straight to `notBought`. A payment that is still
 * pending from an earlier run of the app, or from before a guest signed in, starts at `settling`. If the app only finds
 * such a payment when the user orders a plan, it settles that payment first. It then continues with the order only if
 * the plan of the older payment has already ended.
 *
 *     none -> ordering -> paying -> settling -> bought or notBought
 *               ^  |
 *               |  v
 *              confirming
 */
export type Purchase =
  | { step: 'none' }
  /** The server prepares the order, and then the user pays. */
  | { step: 'ordering' | 'paying'; selection: PlanSelection }
  /** The buyer has to accept another price, or the end of their current plan. */
  | {
      step: 'confirming';
      selection: PlanSelection;
      price?: number;
      currency?: string;
      currentPlan?: UserSubscription;
    }
  /** The payment sheet has closed, and the server decides the outcome. `isDelayed` is true if that takes a while. */
  | { step: 'settling'; payment: Payment; isDelayed: boolean }
  | { step: 'bought'; payment: Payment }
  | { step: 'notBought'; reason: NotBoughtReason; message: string };

export type NotBoughtReason =
  | 'cancelled'
  | 'failed'
  | 'signInExpired'
  /** The user has the plan, or another one that makes it unnecessary. */
  | 'owned'
  /** A parent or the bank has to approve the purchase first. */
  | 'awaitingApproval'
  /** The user has paid, but the server doesn't accept the payment or has no plan for it. */
  | 'lost'
  /** The user bought the plan without signing in, and the server refuses to add it to their account. */
  | 'stayedOnGuestAccount'
  /** The payment sheet closed without a result, and no payment was reported in time. */
  | 'notReceived';

/**
 * Whether the user has to accept the price, because it's higher than the one shown or in another currency. If no price
 * was shown, any price counts as higher.
 */
export const needsPriceConfirmation = (
  selection: PlanSelection,
  price?: number,
  currency = selection.currency,
): boolean => currency !== selection.currency || (price !== undefined && price > (selection.price ?? -1));

export type PurchaseEvent =
  | { type: 'purchaseRequested'; selection: PlanSelection }
  | {
      type: 'orderArrived';
      selection: PlanSelection;
      price?: number;
      currency?: string;
      currentPlan?: UserSubscription;
    }
  | { type: 'orderConfirmed' }
  | { type: 'sheetClosed' | 'olderPaymentFound'; payment: Payment }
  | { type: 'olderPlanEnded'; payment: Payment; selection: PlanSelection }
  | { type: 'notOrdered'; selection: PlanSelection; reason: NotBoughtReason; message: string }
  | { type: 'outcomeDelayed' }
  | { type: 'retryRequested' }
  | { type: 'planArrived' }
  | { type: 'notBought'; reason: NotBoughtReason; message: string }
  /** The buyer has signed out, or says they haven't paid. */
  | { type: 'abandoned'; payment: Payment }
  | { type: 'pageLeft' };

/** Returns the same object if the event changes nothing, such as a second tap on the button. */
export function purchaseReducer(purchase: Purchase, event: PurchaseEvent): Purchase {
  switch (event.type) {
    case 'purchaseRequested':
      // A link may have opened another page over an unfinished order. The latest tap replaces that order.
      return isPaymentUnderWay(purchase) ? purchase : { step: 'ordering', selection: event.selection };
    case 'orderArrived': {
      if (!isForSelection(purchase, event.selection) || purchase.step !== 'ordering') return purchase;
      const { selection, price = selection.price, currency = selection.currency, currentPlan } = event;
      return !needsPriceConfirmation(selection, price, currency) &&
        currentPlan?.plan_code === selection.givesUp
        ? { step: 'paying', selection }
        : { step: 'confirming', selection, price, currency, currentPlan };
    }
    case 'orderConfirmed': {
      if (purchase.step !== 'confirming') return purchase;
      const { selection, price, currency, currentPlan } = purchase;
      return {
        step: 'ordering',
        selection: { ...selection, price, currency, givesUp: currentPlan?.plan_code },
      };
    }
    case 'sheetClosed':
      // The user may have paid, even if they left the page while the sheet was open.
      return { step: 'settling', payment: event.payment, isDelayed: false };
    case 'olderPaymentFound':
      // Settle it before a new order, so that the user doesn't pay twice for one plan.
      return isPurchaseOver(purchase) || purchase.step === 'ordering'
        ? { step: 'settling', payment: event.payment, isDelayed: false }
        : purchase;
    case 'olderPlanEnded':
      // If settling the older payment took a while, don't open a payment sheet until the user taps again.
      return isSettling(purchase, event.payment) && !purchase.isDelayed
        ? { step: 'ordering', selection: event.selection }
        : purchase;
    case 'notOrdered':
      return isForSelection(purchase, event.selection)
        ? { step: 'notBought', reason: event.reason, message: event.message }
        : purchase;
    case 'outcomeDelayed':
      return purchase.step === 'settling' && !purchase.isDelayed
        ? { ...purchase, isDelayed: true }
        : purchase;
    case 'retryRequested':
      return purchase.step === 'settling' ? { ...purchase, isDelayed: false } : purchase;
    case 'planArrived':
      return purchase.step === 'settling' ? { step: 'bought', payment: purchase.payment } : purchase;
    case 'notBought':
      return purchase.step === 'settling'
        ? { step: 'notBought', reason: event.reason, message: event.message }
        : purchase;
    case 'abandoned':
      return isSettling(purchase, event.payment) ? NO_PURCHASE : purchase;
    case 'pageLeft':
      // Only a payment continues after the user leaves the page.
      return isPaymentUnderWay(purchase) ? purchase : NO_PURCHASE;
  }
}

export const NO_PURCHASE: Purchase = { step: 'none' };

/** Whether the purchase is still for this selection. A response may arrive after the next purchase has begun. */
const isForSelection = (purchase: Purchase, selection: PlanSelection) =>
  'selection' in purchase && purchase.selection === selection;

type SettlingPurchase = Extract<Purchase, { step: 'settling' }>;

/** Whether the app is still settling this payment. */
export const isSettling = (purchase: Purchase, payment: Payment): purchase is SettlingPurchase =>
  purchase.step === 'settling' && purchase.payment === payment;

/** Also true if there is no purchase. */
export const isPurchaseOver = ({ step }: Purchase) =>
  step === 'none' || step === 'bought' || step === 'notBought';

/** Whether the user is paying, or may have paid. */
const isPaymentUnderWay = ({ step }: Purchase) => step === 'paying' || step === 'settling';
