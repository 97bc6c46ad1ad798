import { useEffect, useSyncExternalStore } from 'react';
import { noteAsker } from '@/api/authStorage';
import { refusalMessage, refusalStatus } from '@/api/plainRequest';
import type { UserSubscription } from '@/constants/records';
import { showAlert } from '@/platform/alert';
import { askUntilThere } from '@/platform/askAgain';
import { isOffline } from '@/platform/whenConnected';
import { appStorePurchase } from '@/platform/buying/appStorePurchase';
import { setPaymentSuccessBanner } from '@/store/actions/user';
import { store } from '@/store/store';
import { UI_TEXT } from '@/theme/uiText';
import { noteCaught, otherwise } from '@/utils/caught';
import { SECOND } from '@/utils/dates';
import { showInfoMessage, showSuccessMessage, TRY_AGAIN } from '@/utils/flashMessages';
import { listenerList } from '@/utils/listenerList';
import { whenNobodyWatches } from '@/utils/watching';
import { currentClientId } from '../currentUser';
import { isSignInExpired, showIfSignInExpired } from '../loginRequired';
import { askedOnce } from '../ownAnswer';
import { isFreePack } from '../plans/isFreePack';
import { plansIfKnown, plansOf, plansOnceBooked, welcomePlans } from '../plans/ownPlans';
import { goodPlans, isSamePlan } from '../plans/watching';
import { untilDone } from '../untilDone';
import { forgetUnlessGuests, takeAlong } from './guestsPlan';
import {
  forgetPayment,
  forgetPlansBefore,
  isLeftWithGuest,
  keepPayment,
  keptPaymentsOf,
} from './keptPayment';
import { forgetLost, keepLost, lostPaymentsOf, takeLostAlong, useLostPayments } from './lostPayments';
import { goodPlansAsOne, isPaidAnew, lossText, planIn, planToGiveUp, whyNotToPay } from './planExchange';
import { canBankTell, endOf, planFrom, termsOf } from './purchaseEnd';
import { lostText, settlingText, waitingText, whyNoPlan, type News, type SheetNews } from './purchaseNews';
import {
  isOfStore,
  isSettling,
  isTakenAlong,
  NO_PURCHASE,
  purchaseAfter,
  type NoPurchase,
  type Payment,
  type PlanWish,
  type PurchaseEvent,
} from './purchaseState';
import { reportPayment } from './reportPayment';
import { becomeGuest, paidInStore, type Till } from './tills';

// There is one purchase at a time, whichever page shows it. It continues after its page closes and after a restart.
// Only `endOf` decides its outcome.

let purchase = NO_PURCHASE;
const changes = listenerList();

/** Returns whether the event changed anything. */
function tell(event: PurchaseEvent): boolean {
  const next = purchaseAfter(purchase, event);
  if (next === purchase) return false;
  purchase = next;
  changes.tell();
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

const mayBePaid = (payment: Payment) => !!payment.receipt || canBankTell(payment);

/** Messages about payments that haven't brought a plan yet. */
export function usePaymentNews(): string[] {
  const present = usePurchase(false);
  const ofLost = useLostPayments().map(lostText);
  return present.step === 'settling' && mayBePaid(present.payment)
    ? [settlingText(present.payment), ...ofLost]
    : ofLost;
}

/** Don't charge anyone if the buyer signs out on a page over the purchase. */
let isBuyerHere = noteAsker();

/** Buys a plan through this till. If another purchase is being paid or settled, only checks on that one. */
export async function buyPlan(wish: PlanWish, till: Till): Promise<void> {
  if (!tell({ type: 'priceTapped', wish })) return reportNow();
  isBuyerHere = noteAsker();
  let older: Payment | undefined;
  let lost: Payment[];
  try {
    older = await openPaymentOf(wish.clientId);
    // Bought as a guest; the account keeps its current plan. The App Store won't sell it twice.
    if (!older && (await isLeftWithGuest(wish.clientId, wish.planCode)))
      return notOrdered(
        wish,
        'cancelled',
        `${wish.planName} wasn’t added to your account, and you haven’t been charged again.`,
      );
    lost = await lostPaymentsOf(wish.clientId);
  } catch (error) {
    noteCaught(error);
    // The user may have paid already and would pay twice.
    return notOrdered(wish, 'failed', TRY_AGAIN);
  }
  if (older && tell({ type: 'olderPaymentFound', payment: older })) {
    if (older.receipt && till.guest) becomeGuest(till.guest);
    const news = await settle(older);
    if (!news) return;
    // Users who may have paid for nothing must know before they pay again.
    if (news.end !== 'past' || !tell({ type: 'olderPaymentOver', payment: older, wish }))
      return conclude(older, news);
    forget(older, news);
  }
  if (lost.length > 0 && !(await isMeant(wish, lost, till)))
    return notOrdered(wish, 'cancelled', 'You haven’t been charged again.');
  await orderAndPay(wish, till);
}

/** Asks users who paid for a plan that never came whether they want to pay again, for this plan or another. */
async function isMeant({ planCode, price }: PlanWish, lost: Payment[], till: Till): Promise<boolean> {
  // Fully covered by a coupon, such as support may have sent.
  if (price === 0) return true;
  // The App Store returns the purchase already paid for, without charging again.
  if (lost.some(isOfStore) && (await appStorePurchase.paidBefore(planCode))) return true;
  await till.untilInFront?.();
  return new Promise((resolve) =>
    showAlert({
      title: 'Before you pay again',
      message: lost.map(lostText).join('\n\n'),
      buttons: [
        { text: UI_TEXT.notNow, style: 'cancel', onPress: () => resolve(false) },
        { text: 'Continue', onPress: () => resolve(true) },
      ],
      onDismiss: () => resolve(false),
    }),
  );
}

/** Continues once the user accepts the server's price or the loss of their current plan. */
export async function agree(till: Till): Promise<void> {
  if (tell({ type: 'agreed' }) && purchase.step === 'ordering') await orderAndPay(purchase.wish, till);
}

export const leavePurchase = () => void tell({ type: 'pageLeft' });

/** Users who turned down the plan they bought as a guest are asked again when they try to buy it. */
const isWanted = ({ planCode }: Payment) => 'wish' in purchase && purchase.wish.planCode === planCode;

/** Awaiting a parent or the bank, or the app closed while the App Store's sheet was open. */
const canStillBePaid = (payment: Payment) => isOfStore(payment) && !payment.receipt;

/** Finds a payment to check with the server. App Store payments qualify once the store confirms them. */
async function findOpenPayment(buyer: string): Promise<Payment | undefined> {
  const payments = await keptPaymentsOf(buyer);
  // Listen even if another payment comes first.
  if (payments.some(canStillBePaid)) listenToStore();
  for (const kept of payments) {
    const payment = canStillBePaid(kept) ? await paidInStore(kept) : kept;
    const open =
      payment && isTakenAlong(payment) ? await takeAlong(payment, () => isWanted(payment)) : payment;
    if (open) return open;
  }
  return undefined;
}

/** Concurrent callers share one run, because it may ask the user a question. */
const ownOpenPayment = askedOnce(() => findOpenPayment(currentClientId()));

const openPaymentOf = (buyer: string) =>
  buyer === currentClientId() ? ownOpenPayment() : findOpenPayment(buyer);

async function orderAndPay(wish: PlanWish, till: Till): Promise<void> {
  const order = await orderFrom(till, wish);
  if (!order || purchase.step !== 'paying' || purchase.wish !== wish) return;
  const payment = { ...order.payment, openAt: Date.now() };
  const isAskedFor = await isStillAskedFor(payment);
  // Saved first, so that the next run can find the outcome if the app closes.
  await keepPayment(payment);
  const { paid, ...said } = await order.pay();
  const closed = { ...payment, ...paid, openAt: Date.now() };
  void keepPayment(closed);
  // If the App Store returned a lost payment, it is reported again.
  void forgetLost(closed);
  tell({ type: 'sheetClosed', payment: closed });
  const news = await settle(closed, said);
  if (news) conclude(closed, news);
  // A parent may still approve the earlier request, so keep it.
  if (isAskedFor && news?.end === 'notPaid') await keepPayment(closed);
}

const isStillAskedFor = async ({ clientId, planCode }: Payment): Promise<boolean> =>
  (await keptPaymentsOf(clientId).catch(otherwise([]))).some(
    (kept) => canStillBePaid(kept) && kept.planCode === planCode,
  );

async function orderFrom(till: Till, wish: PlanWish) {
  try {
    const plans = await plansOf(wish.clientId);
    const news = whyNotToPay(plans, wish);
    if (news) {
      welcomePlans(plans);
      return notOrdered(wish, 'owned', news);
    }
    // The purchase ends the current plan, which may be the bigger one.
    const present = planToGiveUp(plans, planIn(wish));
    const { price, currency, payment, pay } = await till.order(wish, present);
    await till.untilInFront?.();
    if (!isBuyerHere()) return notOrdered(wish, 'failed', TRY_AGAIN);
    // Don't ask about a free pack or a failed renewal: the user loses nothing they have paid for.
    const givenUp = isFreePack(present) || isPaidAnew(present, wish) ? undefined : present;
    tell({ type: 'orderArrived', wish, price, currency, present: givenUp });
    return { payment: { ...payment, termBefore: termsOf(plans), givesUp: wish.givesUp }, pay };
  } catch (error) {
    return notOrdered(wish, await whyNotSold(wish, error), refusalMessage(error) ?? TRY_AGAIN);
  }
}

const OWNED = 409;

async function whyNotSold(wish: PlanWish, error: unknown): Promise<NoPurchase> {
  if (await isSignInExpired(error)) return 'signInExpired';
  if (refusalStatus(error) !== OWNED) return 'failed';
  // The gateway may have just reported an earlier payment.
  const plans = (await plansIfKnown()) ?? [];
  if (!goodPlans(plans).some((plan) => isSamePlan(plan, planIn(wish)))) return 'failed';
  welcomePlans(plans);
  return 'owned';
}

function notOrdered(wish: PlanWish, reason: NoPurchase, message: string): void {
  tell({ type: 'notOrdered', wish, reason, message });
}

/** Settles a purchase that an earlier run of the app, or a guest, left open. */
export async function reportKeptPayment(): Promise<void> {
  void takeLostAlong().catch(noteCaught);
  const report = async () => {
    const buyer = currentClientId();
    const payment = await ownOpenPayment();
    // A user who has just signed in or out gets a separate check.
    if (!payment || buyer !== currentClientId() || !tell({ type: 'olderPaymentFound', payment })) return true;
    // Buyers without a sign-in get a guest account once they pay. The earlier run may have ended before that.
    if (!buyer) becomeGuest({ clientId: payment.clientId });
    const news = await settle(payment);
    if (news) conclude(payment, news);
    return true;
  };
  // Run even offline, so that users who have paid see that their payment is being confirmed.
  const isSettled = await report().catch(otherwise(false));
  if (!isSettled) await untilDone(report);
}

const listenToStore = () => appStorePurchase.onPaidLater(() => void reportKeptPayment());

/** The plan a buyer got while waiting for a parent's approval, if any. */
async function planBoughtSince({ clientId, givesUp }: Payment): Promise<UserSubscription | undefined> {
  const present = goodPlansAsOne(await plansOf(clientId).catch(otherwise([])));
  return isFreePack(present) || present?.plan_code === givesUp ? undefined : present;
}

/** Servers usually activate a plan within this time after hearing of its payment. */
const USUAL_BOOKING = 8 * SECOND;
const isBeingBooked = ({ toldAt = 0 }: Payment): boolean => Date.now() - toldAt < USUAL_BOOKING;

async function askServer(payment: Payment, said: SheetNews, wantsNewReceipt = false): Promise<News> {
  if (payment.receipt && said.sheet === 'unknown' && !isTakenAlong(payment))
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
  let plans = await plansOf(payment.clientId).catch((error) => {
    void showIfSignInExpired(error);
    return undefined;
  });
  if (report === 'accepted' && plans && endWith(plans) === 'open' && isBeingBooked(payment))
    plans = await plansOnceBooked((booked) => endWith(booked) !== 'open', USUAL_BOOKING);
  const end = endWith(plans);
  // The phone's receipt may predate the purchase, unless it already got a guest their plan.
  const mayBeOlder = isOfStore(payment) && !payment.guestsPlan && !wantsNewReceipt;
  if (mayBeOlder && report === 'refused' && end === 'refused') return askServer(payment, said, true);
  return { ...said, end, report, plans };
}

type Settling = { tryNow(): void; end(): void };
let underWay: Settling | undefined;

/** Asks the server until the outcome is final. Returns nothing if the buyer signs out or says they didn't pay. */
async function settle(payment: Payment, said: SheetNews = { sheet: 'unknown' }): Promise<News | undefined> {
  const end = endOf({ payment, sheet: said.sheet, now: Date.now() });
  // Users who closed the gateway's sheet needn't wait for the server.
  if (end !== 'open' && (isOffline() || !isOfStore(payment))) return { ...said, end };
  const buyer = payment.receipt ? payment.clientId : currentClientId();
  return new Promise((resolve) => {
    let news: News | undefined;
    const ask = async () => {
      news = await askServer(payment, said);
      return news.end !== 'open';
    };
    const hear = (isDecided: boolean) => {
      if (isDecided) return end();
      if (news?.report && isBeingBooked(payment)) return;
      if (tell({ type: 'stillOpen' }) && shown === 0 && mayBePaid(payment))
        showInfoMessage(waitingText(payment));
    };
    const asking = askUntilThere(ask, hear, { mostTries: Infinity });
    const end = () => {
      asking.stop();
      stopWatching();
      if (underWay === settling) underWay = undefined;
      resolve(isSettling(purchase, payment) ? news : undefined);
    };
    /** Signing out clears the way for the next purchase at once, even if the server is slow to answer. */
    const noticeSignOut = () => {
      if (currentClientId() === buyer) return;
      tell({ type: 'givenUp', payment });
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
  if (isOfStore(payment)) {
    // The store may still take the money later.
    if (end === 'waiting' || (end === 'notPaid' && sheet === 'failed')) return listenToStore();
    if (end === 'bought') void forgetPlansBefore(payment);
    if (end === 'bought' || end === 'past') void appStorePurchase.finish(payment.id);
  }
  if (end === 'refused' && !isTakenAlong(payment)) void keepLost(payment);
  void forgetUnlessGuests(payment, news);
}

/** Users learn of these nowhere else. */
const TO_BE_READ: NoPurchase[] = ['refused', 'unheard', 'leftWithGuest'];

/** Acts on the final outcome, and makes sure the user hears of it. */
function conclude(payment: Payment, news: News): void {
  const { end, plans = [] } = news;
  if (end === 'bought') {
    forget(payment, news);
    takeOver(plans, payment);
    tell({ type: 'planArrived' });
    const { planName, alsoEnds } = payment;
    const message = `You have successfully subscribed to ${planName}`;
    const loss = alsoEnds && lossText(alsoEnds, goodPlansAsOne(plans) ?? {});
    if (loss)
      whenNobodyWatches(() =>
        showAlert({ title: planName, message: `${message}. It replaces your ${alsoEnds?.name}.${loss}` }),
      );
    else if (shown === 0) showSuccessMessage(message);
  } else {
    const { reason, message } = whyNoPlan(payment, news);
    if (end === 'past') welcomePlans(plans);
    tell({ type: 'notBought', reason, message });
    const isTold = shown > 0 || !TO_BE_READ.includes(reason);
    if (isTold) forget(payment, news);
    // `unheard` can wait until the next purchase: hardly anyone who closes the sheet has paid.
    else if (reason !== 'unheard')
      // Forget it only with the alert, so that the next run can show it if the app closes.
      whenNobodyWatches(() => {
        forget(payment, news);
        showAlert({ title: payment.planName, message });
      });
  }
}

function takeOver(plans: UserSubscription[], payment: Payment): void {
  const [before] = store.getState().plansReducer.mySubscriptionPlans;
  welcomePlans(plans);
  // After a restart, `before` may already be the new plan.
  const isUpgradable =
    !!before && !isFreePack(before) && before.plan_code !== planFrom(payment, plans)?.plan_code;
  store.dispatch(
    setPaymentSuccessBanner({ show: true, planName: payment.planName, details: '', isUpgradable }),
  );
}

/** The payment sheet closed without a result, and the user says they haven't paid. */
export function sayNotPaid(): void {
  if (purchase.step !== 'settling' || purchase.payment.receipt) return;
  const { payment } = purchase;
  void forgetPayment(payment);
  tell({ type: 'givenUp', payment });
  underWay?.end();
}

/** Checks again at once, without waiting for the next retry. */
export function reportNow(): void {
  tell({ type: 'tryNowPressed' });
  underWay?.tryNow();
}
