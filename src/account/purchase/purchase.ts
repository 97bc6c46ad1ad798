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

// One purchase at a time, whichever page shows it: it goes on when its page is gone, and after a restart. What has become
// of it, `endOf` says alone.

let purchase = NO_PURCHASE;
const changes = listenerList();

/** Answers whether the event has changed anything. */
function tell(event: PurchaseEvent): boolean {
  const next = purchaseAfter(purchase, event);
  if (next === purchase) return false;
  purchase = next;
  changes.tell();
  return true;
}

/** How many pages of a purchase are in front: one, or none. */
let shown = 0;

/** The purchase for its page, which tells how it ends. When the page is not in front, the news has to find the person. */
export function usePurchase(isInFront: boolean) {
  useEffect(() => {
    if (!isInFront) return undefined;
    shown += 1;
    return () => void (shown -= 1);
  }, [isInFront]);
  return useSyncExternalStore(changes.add, () => purchase);
}

const mayBePaid = (payment: Payment) => !!payment.receipt || canBankTell(payment);

/** Tells of payments that have brought no plan so far, on pages where other plans are sold. */
export function usePaymentNews(): string[] {
  const present = usePurchase(false);
  const ofLost = useLostPayments().map(lostText);
  return present.step === 'settling' && mayBePaid(present.payment)
    ? [settlingText(present.payment), ...ofLost]
    : ofLost;
}

/** Nobody pays for somebody who has signed out while a page lay over the purchase. */
let isBuyerHere = noteAsker();

/** Buys a plan at this till. While another one is being paid or settled, the server is only asked about that one. */
export async function buyPlan(wish: PlanWish, till: Till): Promise<void> {
  if (!tell({ type: 'priceTapped', wish })) return reportNow();
  isBuyerHere = noteAsker();
  let older: Payment | undefined;
  let lost: Payment[];
  try {
    older = await openPaymentOf(wish.clientId);
    // They have just said so again, and the App Store would not sell it twice.
    if (!older && (await isLeftWithGuest(wish.clientId, wish.planCode)))
      return notOrdered(
        wish,
        'cancelled',
        `You go on without ${wish.planName}, and nothing new was charged.`,
      );
    lost = await lostPaymentsOf(wish.clientId);
  } catch (error) {
    noteCaught(error);
    // Somebody who has paid already would pay again.
    return notOrdered(wish, 'failed', TRY_AGAIN);
  }
  if (older && tell({ type: 'olderPaymentFound', payment: older })) {
    if (older.receipt && till.guest) becomeGuest(till.guest);
    const news = await settle(older);
    if (!news) return;
    // Whoever may have paid for nothing reads so before they pay again.
    if (news.end !== 'past' || !tell({ type: 'olderPaymentOver', payment: older, wish }))
      return conclude(older, news);
    forget(older, news);
  }
  if (lost.length > 0 && !(await isMeant(wish, lost, till)))
    return notOrdered(wish, 'cancelled', 'Nothing new was charged.');
  await orderAndPay(wish, till);
}

/** Whoever has paid for a plan that never came decides whether they pay once more, be it for this plan or another. */
async function isMeant({ planCode, price }: PlanWish, lost: Payment[], till: Till): Promise<boolean> {
  // With a coupon for everything, such as people get who have written to us.
  if (price === 0) return true;
  // The App Store hands out once more what was paid for there, and takes no money for it.
  if (lost.some(isOfStore) && (await appStorePurchase.paidBefore(planCode))) return true;
  await till.untilInFront?.();
  return new Promise((resolve) =>
    showAlert({
      title: 'Before you pay again',
      message: lost.map(lostText).join('\n\n'),
      buttons: [
        { text: UI_TEXT.notNow, style: 'cancel', onPress: () => resolve(false) },
        { text: 'Go On', onPress: () => resolve(true) },
      ],
      onDismiss: () => resolve(false),
    }),
  );
}

/** Goes on with the price that the server has named, and gives up the plan of before. */
export async function agree(till: Till): Promise<void> {
  if (tell({ type: 'agreed' }) && purchase.step === 'ordering') await orderAndPay(purchase.wish, till);
}

export const leavePurchase = () => void tell({ type: 'pageLeft' });

/** Whoever has gone on without a plan that they had bought as a guest, and wants it now, is asked anew. */
const isWanted = ({ planCode }: Payment) => 'wish' in purchase && purchase.wish.planCode === planCode;

/** The App Store waits for a parent or a bank, or its sheet has closed with the app. */
const canStillBePaid = (payment: Payment) => isOfStore(payment) && !payment.receipt;

/** What the server has to be asked about. The App Store says itself whether somebody has paid. */
async function findOpenPayment(buyer: string): Promise<Payment | undefined> {
  const payments = await keptPaymentsOf(buyer);
  // Also while another payment comes first.
  if (payments.some(canStillBePaid)) listenToStore();
  for (const kept of payments) {
    const payment = canStillBePaid(kept) ? await paidInStore(kept) : kept;
    const open =
      payment && isTakenAlong(payment) ? await takeAlong(payment, () => isWanted(payment)) : payment;
    if (open) return open;
  }
  return undefined;
}

/** The person can be asked something on the way, and should be asked once. */
const ownOpenPayment = askedOnce(() => findOpenPayment(currentClientId()));

const openPaymentOf = (buyer: string) =>
  buyer === currentClientId() ? ownOpenPayment() : findOpenPayment(buyer);

async function orderAndPay(wish: PlanWish, till: Till): Promise<void> {
  const order = await orderFrom(till, wish);
  if (!order || purchase.step !== 'paying' || purchase.wish !== wish) return;
  const payment = { ...order.payment, openAt: Date.now() };
  const isAskedFor = await isStillAskedFor(payment);
  // Whatever becomes of the app from now on, the next run asks how this has ended.
  await keepPayment(payment);
  const { paid, ...said } = await order.pay();
  const closed = { ...payment, ...paid, openAt: Date.now() };
  void keepPayment(closed);
  // One that the App Store has handed out again is reported again.
  void forgetLost(closed);
  tell({ type: 'sheetClosed', payment: closed });
  const news = await settle(closed, said);
  if (news) conclude(closed, news);
  // A parent can still allow what they were asked for before.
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
    // With the purchase the present plan ends, and that can be the bigger one.
    const present = planToGiveUp(plans, planIn(wish));
    const { price, currency, payment, pay } = await till.order(wish, present);
    await till.untilInFront?.();
    if (!isBuyerHere()) return notOrdered(wish, 'failed', TRY_AGAIN);
    // Whoever gives up a free pack, or pays for a renewal that has failed, loses nothing that they have paid for.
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
  // The gateway can have told the server of a payment just now.
  const plans = (await plansIfKnown()) ?? [];
  if (!goodPlans(plans).some((plan) => isSamePlan(plan, planIn(wish)))) return 'failed';
  welcomePlans(plans);
  return 'owned';
}

function notOrdered(wish: PlanWish, reason: NoPurchase, message: string): void {
  tell({ type: 'notOrdered', wish, reason, message });
}

/** Finds out what has become of a purchase that an earlier run of the app, or a guest, has left open. */
export async function reportKeptPayment(): Promise<void> {
  void takeLostAlong().catch(noteCaught);
  const report = async () => {
    const buyer = currentClientId();
    const payment = await ownOpenPayment();
    // Whoever has come or gone meanwhile is asked about on their own.
    if (!payment || buyer !== currentClientId() || !tell({ type: 'olderPaymentFound', payment })) return true;
    // Whoever buys without a sign-in has an account from the payment on, of which the run before could not hear.
    if (!buyer) becomeGuest({ clientId: payment.clientId });
    const news = await settle(payment);
    if (news) conclude(payment, news);
    return true;
  };
  // Also without a connection: whoever has paid reads that this is still being confirmed.
  const isSettled = await report().catch(otherwise(false));
  if (!isSettled) await untilDone(report);
}

const listenToStore = () => appStorePurchase.onPaidLater(() => void reportKeptPayment());

/** A parent can allow a purchase when its buyer has another plan by then. */
async function planBoughtSince({ clientId, givesUp }: Payment): Promise<UserSubscription | undefined> {
  const present = goodPlansAsOne(await plansOf(clientId).catch(otherwise([])));
  return isFreePack(present) || present?.plan_code === givesUp ? undefined : present;
}

/** A server that has heard of a payment has usually switched on its plan by then. */
const USUAL_BOOKING = 8 * SECOND;
const isBeingBooked = ({ toldAt = 0 }: Payment): boolean => Date.now() - toldAt < USUAL_BOOKING;

async function askServer(payment: Payment, said: SheetNews, wantsNewReceipt = false): Promise<News> {
  if (payment.receipt && said.sheet === 'unknown' && !isTakenAlong(payment))
    payment.alsoEnds ??= await planBoughtSince(payment);
  if (payment.receipt && !payment.toldAt) {
    // In place, here and below: the purchase that is on the screen would not know a copy for its own.
    payment.toldAt = Date.now();
    void keepPayment(payment);
  }
  const report = await reportPayment(payment, wantsNewReceipt);
  // What a guest has paid for can be somebody else's by now.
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
  // The receipt that the phone has can be older than the purchase. One that a guest has a plan for is not.
  const mayBeOlder = isOfStore(payment) && !payment.guestsPlan && !wantsNewReceipt;
  if (mayBeOlder && report === 'refused' && end === 'refused') return askServer(payment, said, true);
  return { ...said, end, report, plans };
}

type Settling = { tryNow(): void; end(): void };
let underWay: Settling | undefined;

/** Asks the server until it has the last word. Nothing when the buyer has signed out, or says that they did not pay. */
async function settle(payment: Payment, said: SheetNews = { sheet: 'unknown' }): Promise<News | undefined> {
  const end = endOf({ payment, sheet: said.sheet, now: Date.now() });
  // Whoever has closed the gateway's sheet waits for no server.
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
    /** Whoever signs out makes room for the next purchase at once, also while the server is slow to answer. */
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

/** The device need not know of a purchase that is over, and the store neither, once its plan has been there. */
function forget(payment: Payment, news: News): void {
  const { end, sheet } = news;
  if (isOfStore(payment)) {
    // The store can still take the money later.
    if (end === 'waiting' || (end === 'notPaid' && sheet === 'failed')) return listenToStore();
    if (end === 'bought') void forgetPlansBefore(payment);
    if (end === 'bought' || end === 'past') void appStorePurchase.finish(payment.id);
  }
  if (end === 'refused' && !isTakenAlong(payment)) void keepLost(payment);
  void forgetUnlessGuests(payment, news);
}

/** Nobody learns these elsewhere. */
const TO_BE_READ: NoPurchase[] = ['refused', 'unheard', 'leftWithGuest'];

/** Acts on the last word, and sees to it that the person hears of it. */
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
    // Hardly anybody who closes a sheet has paid. They read of it when they are about to pay again.
    else if (reason !== 'unheard')
      // An app that ends before that finds the payment again, and tells then.
      whenNobodyWatches(() => {
        forget(payment, news);
        showAlert({ title: payment.planName, message });
      });
  }
}

function takeOver(plans: UserSubscription[], payment: Payment): void {
  const [before] = store.getState().plansReducer.mySubscriptionPlans;
  welcomePlans(plans);
  // After a restart, the new plan can be known before its payment has been reported.
  const isUpgradable =
    !!before && !isFreePack(before) && before.plan_code !== planFrom(payment, plans)?.plan_code;
  store.dispatch(
    setPaymentSuccessBanner({ show: true, planName: payment.planName, details: '', isUpgradable }),
  );
}

/** Somebody whose sheet has closed without a word says that they have not paid. */
export function sayNotPaid(): void {
  if (purchase.step !== 'settling' || purchase.payment.receipt) return;
  const { payment } = purchase;
  void forgetPayment(payment);
  tell({ type: 'givenUp', payment });
  underWay?.end();
}

/** For somebody who does not want to wait for the next try. */
export function reportNow(): void {
  tell({ type: 'tryNowPressed' });
  underWay?.tryNow();
}
