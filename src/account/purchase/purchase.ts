import { useEffect, useSyncExternalStore } from 'react';
import { createSameUserCheck } from '@/api/authStorage';
import { refusalMessage, refusalStatus } from '@/api/plainRequest';
import type { UserSubscription } from '@/constants/records';
import { showAlert } from '@/platform/alert';
import { retryUntilLoaded } from '@/platform/retry';
import { isOffline } from '@/platform/whenConnected';
import { appStorePurchase } from '@/platform/buying/appStorePurchase';
import { setPaymentSuccessBanner } from '@/store/actions/user';
import { store } from '@/store/store';
import { UI_TEXT } from '@/theme/uiText';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { SECOND } from '@/utils/dates';
import { showInfoMessage, showSuccessMessage, TRY_AGAIN } from '@/utils/flashMessages';
import { createListenerList } from '@/utils/listenerList';
import { whenNoVideoPlays } from '@/utils/playingVideos';
import { currentClientId } from '../currentUser';
import { isSignInExpired, showLoginRequiredIfExpired } from '../loginRequired';
import { shareRequest } from '../userRequests';
import { isFreePack } from '../plans/isFreePack';
import { tryFetchPlans, fetchPlansOf, waitForPlans, applyPlansAndReload } from '../plans/userPlans';
import { activePlans, isSamePlan } from '../plans/watching';
import { retryUntilDone } from '../retryUntilDone';
import { forgetOrKeepForGuest, transferGuestPayment } from './guestPlan';
import {
  forgetPayment,
  forgetReplacedGuestPlans,
  isLeftWithGuest,
  keepPayment,
  keptPaymentsOf,
} from './keptPayment';
import { forgetLost, keepLost, lostPaymentsOf, transferLostPayments, useLostPayments } from './lostPayments';
import {
  combineActivePlans,
  isManualRenewal,
  lostServicesText,
  planFromSelection,
  planToGiveUp,
  alreadyCoveredMessage,
} from './planExchange';
import { canBankStillConfirm, endOf, findPaidPlan, termsOf } from './purchaseEnd';
import {
  lostPaymentText,
  settlingText,
  waitingText,
  explainMissingPlan,
  type News,
  type SheetNews,
} from './purchaseNews';
import {
  isAppStorePayment,
  isSettling,
  isTransferredFromGuest,
  NO_PURCHASE,
  purchaseAfter,
  type NoPurchaseReason,
  type Payment,
  type PlanSelection,
  type PurchaseEvent,
} from './purchaseState';
import { reportPayment } from './reportPayment';
import { becomeGuest, findAppStorePayment, type Checkout } from './checkouts';

// There is one purchase at a time, whichever page shows it. It continues after its page closes and after a restart.
// Only `endOf` decides its outcome.

let purchase = NO_PURCHASE;
const changes = createListenerList();

/** Returns whether the event changed anything. */
function updatePurchase(event: PurchaseEvent): boolean {
  const next = purchaseAfter(purchase, event);
  if (next === purchase) return false;
  purchase = next;
  changes.notify();
  return true;
}

/** How many purchase pages are in front: 0 or 1. */
let shown = 0;

/** The current purchase. Its page reports the outcome; while that isn't in front, messages and alerts do. */
export function usePurchase(isInFront: boolean) {
  useEffect(() => {
    if (!isInFront) return undefined;
    shown += 1;
    return () => void (shown -= 1);
  }, [isInFront]);
  return useSyncExternalStore(changes.add, () => purchase);
}

const mayBePaid = (payment: Payment) => !!payment.receipt || canBankStillConfirm(payment);

/** Messages about payments that haven't brought a plan yet. */
export function usePendingPaymentMessages(): string[] {
  const present = usePurchase(false);
  const ofLost = useLostPayments().map(lostPaymentText);
  return present.step === 'settling' && mayBePaid(present.payment)
    ? [settlingText(present.payment), ...ofLost]
    : ofLost;
}

/** Don't charge anyone if the buyer signs out on a page over the purchase. */
let isBuyerHere = createSameUserCheck();

/** Buys a plan through this till. If another purchase is being paid or settled, only checks on that one. */
export async function buyPlan(selection: PlanSelection, till: Checkout): Promise<void> {
  if (!updatePurchase({ type: 'priceTapped', selection })) return retryNow();
  isBuyerHere = createSameUserCheck();
  let older: Payment | undefined;
  let lost: Payment[];
  try {
    older = await openPaymentOf(selection.clientId);
    // Bought as a guest; the account keeps its current plan. The App Store won't sell it twice.
    if (!older && (await isLeftWithGuest(selection.clientId, selection.planCode)))
      return endWithoutOrder(
        selection,
        'cancelled',
        `${selection.planName} wasn’t added to your account, and you haven’t been charged again.`,
      );
    lost = await lostPaymentsOf(selection.clientId);
  } catch (error) {
    logIfBug(error);
    // The user may have paid already and would pay twice.
    return endWithoutOrder(selection, 'failed', TRY_AGAIN);
  }
  if (older && updatePurchase({ type: 'olderPaymentFound', payment: older })) {
    if (older.receipt && till.guest) becomeGuest(till.guest);
    const news = await settle(older);
    if (!news) return;
    // Users who may have paid for nothing must know before they pay again.
    if (news.end !== 'past' || !updatePurchase({ type: 'olderPaymentOver', payment: older, selection }))
      return conclude(older, news);
    forget(older, news);
  }
  if (lost.length > 0 && !(await confirmPayingAgain(selection, lost, till)))
    return endWithoutOrder(selection, 'cancelled', 'You haven’t been charged again.');
  await orderAndPay(selection, till);
}

/** Asks users who paid for a plan that never came whether they want to pay again, for this plan or another. */
async function confirmPayingAgain(
  { planCode, price }: PlanSelection,
  lost: Payment[],
  till: Checkout,
): Promise<boolean> {
  // Fully covered by a coupon, such as support may have sent.
  if (price === 0) return true;
  // The App Store returns the purchase already paid for, without charging again.
  if (lost.some(isAppStorePayment) && (await appStorePurchase.paidBefore(planCode))) return true;
  await till.untilInFront?.();
  return new Promise((resolve) =>
    showAlert({
      title: 'Before you pay again',
      message: lost.map(lostPaymentText).join('\n\n'),
      buttons: [
        { text: UI_TEXT.notNow, style: 'cancel', onPress: () => resolve(false) },
        { text: 'Continue', onPress: () => resolve(true) },
      ],
      onDismiss: () => resolve(false),
    }),
  );
}

/** Continues once the user accepts the server's price or the loss of their current plan. */
export async function confirmOrder(till: Checkout): Promise<void> {
  if (updatePurchase({ type: 'agreed' }) && purchase.step === 'ordering')
    await orderAndPay(purchase.selection, till);
}

export const leavePurchase = () => void updatePurchase({ type: 'pageLeft' });

/** Users who turned down the plan they bought as a guest are asked again when they try to buy it. */
const isBuyingAgain = ({ planCode }: Payment) =>
  'selection' in purchase && purchase.selection.planCode === planCode;

/** Awaiting a parent or the bank, or the app closed while the App Store's sheet was open. */
const canStillBePaid = (payment: Payment) => isAppStorePayment(payment) && !payment.receipt;

/** Finds a payment to check with the server. App Store payments qualify once the store confirms them. */
async function findOpenPayment(buyer: string): Promise<Payment | undefined> {
  const payments = await keptPaymentsOf(buyer);
  // Listen even if another payment comes first.
  if (payments.some(canStillBePaid)) listenForLatePayments();
  for (const kept of payments) {
    const payment = canStillBePaid(kept) ? await findAppStorePayment(kept) : kept;
    const open =
      payment && isTransferredFromGuest(payment)
        ? await transferGuestPayment(payment, () => isBuyingAgain(payment))
        : payment;
    if (open) return open;
  }
  return undefined;
}

/** Concurrent callers share one run, because it may ask the user a question. */
const findUsersOpenPayment = shareRequest(() => findOpenPayment(currentClientId()));

const openPaymentOf = (buyer: string) =>
  buyer === currentClientId() ? findUsersOpenPayment() : findOpenPayment(buyer);

async function orderAndPay(wish: PlanSelection, till: Checkout): Promise<void> {
  const order = await placeOrder(till, wish);
  if (!order || purchase.step !== 'paying' || purchase.selection !== wish) return;
  const payment = { ...order.payment, openAt: Date.now() };
  const isAskedFor = await isAwaitingApproval(payment);
  // Saved first, so that the next run can find the outcome if the app closes.
  await keepPayment(payment);
  const { paid, ...said } = await order.pay();
  const closed = { ...payment, ...paid, openAt: Date.now() };
  void keepPayment(closed);
  // If the App Store returned a lost payment, it is reported again.
  void forgetLost(closed);
  updatePurchase({ type: 'sheetClosed', payment: closed });
  const news = await settle(closed, said);
  if (news) conclude(closed, news);
  // A parent may still approve the earlier request, so keep it.
  if (isAskedFor && news?.end === 'notPaid') await keepPayment(closed);
}

const isAwaitingApproval = async ({ clientId, planCode }: Payment): Promise<boolean> =>
  (await keptPaymentsOf(clientId).catch(fallbackTo([]))).some(
    (kept) => canStillBePaid(kept) && kept.planCode === planCode,
  );

async function placeOrder(till: Checkout, selection: PlanSelection) {
  try {
    const plans = await fetchPlansOf(selection.clientId);
    const news = alreadyCoveredMessage(plans, selection);
    if (news) {
      applyPlansAndReload(plans);
      return endWithoutOrder(selection, 'owned', news);
    }
    // The purchase ends the current plan, which may be the bigger one.
    const present = planToGiveUp(plans, planFromSelection(selection));
    const { price, currency, payment, pay } = await till.order(selection, present);
    await till.untilInFront?.();
    if (!isBuyerHere()) return endWithoutOrder(selection, 'failed', TRY_AGAIN);
    // Don't ask about a free pack or a failed renewal: the user loses nothing they have paid for.
    const givenUp = isFreePack(present) || isManualRenewal(present, selection) ? undefined : present;
    updatePurchase({ type: 'orderArrived', selection, price, currency, currentPlan: givenUp });
    return { payment: { ...payment, termBefore: termsOf(plans), givesUp: selection.givesUp }, pay };
  } catch (error) {
    return endWithoutOrder(
      selection,
      await orderFailureReason(selection, error),
      refusalMessage(error) ?? TRY_AGAIN,
    );
  }
}

const OWNED = 409;

async function orderFailureReason(wish: PlanSelection, error: unknown): Promise<NoPurchaseReason> {
  if (await isSignInExpired(error)) return 'signInExpired';
  if (refusalStatus(error) !== OWNED) return 'failed';
  // The gateway may have just reported an earlier payment.
  const plans = (await tryFetchPlans()) ?? [];
  if (!activePlans(plans).some((plan) => isSamePlan(plan, planFromSelection(wish)))) return 'failed';
  applyPlansAndReload(plans);
  return 'owned';
}

function endWithoutOrder(selection: PlanSelection, reason: NoPurchaseReason, message: string): void {
  updatePurchase({ type: 'notOrdered', selection, reason, message });
}

/** Settles a purchase that an earlier run of the app, or a guest, left open. */
export async function resumeOpenPayment(): Promise<void> {
  void transferLostPayments().catch(logIfBug);
  const report = async () => {
    const buyer = currentClientId();
    const payment = await findUsersOpenPayment();
    // A user who has just signed in or out gets a separate check.
    if (!payment || buyer !== currentClientId() || !updatePurchase({ type: 'olderPaymentFound', payment }))
      return true;
    // Buyers without a sign-in get a guest account once they pay. The earlier run may have ended before that.
    if (!buyer) becomeGuest({ clientId: payment.clientId });
    const news = await settle(payment);
    if (news) conclude(payment, news);
    return true;
  };
  // Run even offline, so that users who have paid see that their payment is being confirmed.
  const isSettled = await report().catch(fallbackTo(false));
  if (!isSettled) await retryUntilDone(report);
}

const listenForLatePayments = () => appStorePurchase.onLatePayment(() => void resumeOpenPayment());

/** The plan a buyer got while waiting for a parent's approval, if any. */
async function planBoughtSince({ clientId, givesUp }: Payment): Promise<UserSubscription | undefined> {
  const present = combineActivePlans(await fetchPlansOf(clientId).catch(fallbackTo([])));
  return isFreePack(present) || present?.plan_code === givesUp ? undefined : present;
}

/** Servers usually activate a plan within this time after hearing of its payment. */
const USUAL_ACTIVATION_TIME = 8 * SECOND;
const isBeingActivated = ({ toldAt = 0 }: Payment): boolean => Date.now() - toldAt < USUAL_ACTIVATION_TIME;

async function askServer(payment: Payment, said: SheetNews, wantsNewReceipt = false): Promise<News> {
  if (payment.receipt && said.sheet === 'unknown' && !isTransferredFromGuest(payment))
    payment.alsoEnds ??= await planBoughtSince(payment);
  if (payment.receipt && !payment.toldAt) {
    // Mutate in place, here and below: `isSettling` compares payments by identity.
    payment.toldAt = Date.now();
    void keepPayment(payment);
  }
  const report = await reportPayment(payment, wantsNewReceipt);
  // Don't overwrite a guest's payment that has moved to another account.
  if (report === 'accepted' && !payment.isAccepted && (!payment.isGuests || isSettling(purchase, payment))) {
    payment.isAccepted = true;
    void keepPayment(payment);
  }
  const endWith = (plans?: UserSubscription[]) =>
    endOf({ payment, sheet: said.sheet, report, plans, now: Date.now() });
  let plans = await fetchPlansOf(payment.clientId).catch((error) => {
    void showLoginRequiredIfExpired(error);
    return undefined;
  });
  if (report === 'accepted' && plans && endWith(plans) === 'open' && isBeingActivated(payment))
    plans = await waitForPlans((booked) => endWith(booked) !== 'open', USUAL_ACTIVATION_TIME);
  const end = endWith(plans);
  // The phone's receipt may predate the purchase, unless it already got a guest their plan.
  const mayBeOlder = isAppStorePayment(payment) && !payment.guestsPlan && !wantsNewReceipt;
  if (mayBeOlder && report === 'refused' && end === 'refused') return askServer(payment, said, true);
  return { ...said, end, report, plans };
}

type Settling = { tryNow(): void; end(): void };
let underWay: Settling | undefined;

/** Asks the server until the outcome is final. Returns nothing if the buyer signs out or says they didn't pay. */
async function settle(payment: Payment, said: SheetNews = { sheet: 'unknown' }): Promise<News | undefined> {
  const end = endOf({ payment, sheet: said.sheet, now: Date.now() });
  // Users who closed the gateway's sheet needn't wait for the server.
  if (end !== 'open' && (isOffline() || !isAppStorePayment(payment))) return { ...said, end };
  const buyer = payment.receipt ? payment.clientId : currentClientId();
  return new Promise((resolve) => {
    let news: News | undefined;
    const ask = async () => {
      news = await askServer(payment, said);
      return news.end !== 'open';
    };
    const hear = (isDecided: boolean) => {
      if (isDecided) return end();
      if (news?.report && isBeingActivated(payment)) return;
      if (updatePurchase({ type: 'stillOpen' }) && shown === 0 && mayBePaid(payment))
        showInfoMessage(waitingText(payment));
    };
    const asking = retryUntilLoaded(ask, hear, { mostTries: Infinity });
    const end = () => {
      asking.stop();
      stopWatching();
      if (underWay === settling) underWay = undefined;
      resolve(isSettling(purchase, payment) ? news : undefined);
    };
    /** Signing out clears the way for the next purchase at once, even if the server is slow to answer. */
    const noticeSignOut = () => {
      if (currentClientId() === buyer) return;
      updatePurchase({ type: 'givenUp', payment });
      end();
    };
    const stopWatching = store.subscribe(noticeSignOut);
    const settling = { tryNow: asking.tryNow, end };
    underWay = settling;
    noticeSignOut();
  });
}

/** Cleans up after a purchase, but keeps it if the store may still charge or a guest's plan awaits an account. */
function forget(payment: Payment, news: News): void {
  const { end, sheet } = news;
  if (isAppStorePayment(payment)) {
    // The store may still take the money later.
    if (end === 'waiting' || (end === 'notPaid' && sheet === 'failed')) return listenForLatePayments();
    if (end === 'bought') void forgetReplacedGuestPlans(payment);
    if (end === 'bought' || end === 'past') void appStorePurchase.finish(payment.id);
  }
  if (end === 'refused' && !isTransferredFromGuest(payment)) void keepLost(payment);
  void forgetOrKeepForGuest(payment, news);
}

/** Users learn of these nowhere else. */
const MUST_BE_SHOWN: NoPurchaseReason[] = ['refused', 'unheard', 'leftWithGuest'];

/** Acts on the final outcome, and makes sure the user hears of it. */
function conclude(payment: Payment, news: News): void {
  const { end, plans = [] } = news;
  if (end === 'bought') {
    forget(payment, news);
    applyBoughtPlan(plans, payment);
    updatePurchase({ type: 'planArrived' });
    const { planName, alsoEnds } = payment;
    const message = `You have successfully subscribed to ${planName}`;
    const loss = alsoEnds && lostServicesText(alsoEnds, combineActivePlans(plans) ?? {});
    if (loss)
      whenNoVideoPlays(() =>
        showAlert({ title: planName, message: `${message}. It replaces your ${alsoEnds?.name}.${loss}` }),
      );
    else if (shown === 0) showSuccessMessage(message);
  } else {
    const { reason, message } = explainMissingPlan(payment, news);
    if (end === 'past') applyPlansAndReload(plans);
    updatePurchase({ type: 'notBought', reason, message });
    const isTold = shown > 0 || !MUST_BE_SHOWN.includes(reason);
    if (isTold) forget(payment, news);
    // `unheard` can wait until the next purchase: hardly anyone who closes the sheet has paid.
    else if (reason !== 'unheard')
      // Forget it only with the alert, so that the next run can show it if the app closes.
      whenNoVideoPlays(() => {
        forget(payment, news);
        showAlert({ title: payment.planName, message });
      });
  }
}

function applyBoughtPlan(plans: UserSubscription[], payment: Payment): void {
  const [before] = store.getState().plansReducer.mySubscriptionPlans;
  applyPlansAndReload(plans);
  // After a restart, `before` may already be the new plan.
  const isUpgradable =
    !!before && !isFreePack(before) && before.plan_code !== findPaidPlan(payment, plans)?.plan_code;
  store.dispatch(
    setPaymentSuccessBanner({ show: true, planName: payment.planName, details: '', isUpgradable }),
  );
}

/** The payment sheet closed without a result, and the user says they haven't paid. */
export function confirmNotPaid(): void {
  if (purchase.step !== 'settling' || purchase.payment.receipt) return;
  const { payment } = purchase;
  void forgetPayment(payment);
  updatePurchase({ type: 'givenUp', payment });
  underWay?.end();
}

/** Checks again at once, without waiting for the next retry. */
export function retryNow(): void {
  updatePurchase({ type: 'tryNowPressed' });
  underWay?.tryNow();
}
