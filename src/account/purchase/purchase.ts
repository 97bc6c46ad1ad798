import { useSyncExternalStore } from 'react';
import { noteAsker } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { HttpError, plainRequest, refusalStatus, WAIT_FOR_MONEY } from '@/api/plainRequest';
import type { UserSubscription } from '@/constants/records';
import { showAlert } from '@/platform/alert';
import { appStorePurchase } from '@/platform/buying/appStorePurchase';
import { config } from '@/platform/config';
import { onConnectionChange } from '@/platform/network';
import { setFreeTrialModelStatus, setPaymentSuccessBanner } from '@/store/actions/user';
import { store } from '@/store/store';
import { showInfoMessage, showSuccessMessage, TRY_AGAIN } from '@/utils/flashMessages';
import { accountHeaders } from '../accountHeaders';
import { currentClientId } from '../currentUser';
import { isSignInExpired } from '../loginRequired';
import { isLive } from '../plans/isLive';
import { plansIfKnown, refreshPlans, welcomePlans } from '../plans/ownPlans';
import { forgetPayment, keepPayment, keptPaymentOf } from './keptPayment';
import { planToGiveUp } from './planExchange';
import {
  isReporting,
  NO_PURCHASE,
  purchaseAfter,
  type NoPurchase,
  type Payment,
  type PlanWish,
  type PurchaseEvent,
} from './purchaseState';
import type { Till } from './tills';

// One purchase at a time, whichever page shows it: it goes on when its page is gone, and after a restart.

let purchase = NO_PURCHASE;
const watchers = new Set<() => void>();

/** Answers whether the event has changed anything. */
function tell(event: PurchaseEvent): boolean {
  const next = purchaseAfter(purchase, event);
  if (next === purchase) return false;
  purchase = next;
  watchers.forEach((watch) => watch());
  return true;
}

function watch(watcher: () => void) {
  watchers.add(watcher);
  return () => void watchers.delete(watcher);
}

export const usePurchase = () => useSyncExternalStore(watch, () => purchase);

/** Nobody pays for somebody who has signed out while a page lay over the purchase. */
let isBuyerHere = noteAsker();

/** Buys a plan at this till. While another one is being paid or reported, nothing happens. */
export async function buyPlan(wish: PlanWish, till: Till): Promise<void> {
  if (!tell({ type: 'priceTapped', wish })) return;
  isBuyerHere = noteAsker();
  try {
    const older = await keptPaymentOf(wish.clientId);
    if (older && tell({ type: 'olderPaymentFound', payment: older })) {
      till.takeUp?.(older);
      return report(older);
    }
  } catch {
    // Somebody who has paid already would pay again.
    return notPaid(wish, 'failed', TRY_AGAIN);
  }
  await orderAndPay(wish, till);
}

/** Goes on with the price that the server has named, and gives up the plan of before. */
export async function agree(till: Till): Promise<void> {
  if (tell({ type: 'agreed' }) && purchase.step === 'ordering') await orderAndPay(purchase.wish, till);
}

export const leavePurchase = () => void tell({ type: 'pageLeft' });

const reasonOf = (error: unknown) =>
  (error instanceof HttpError && error.response?.data.message) || TRY_AGAIN;

/** Tells one purchase of a plan from the next: whoever renews it has it twice. */
const termOf = ({ subscription_id, expiry }: UserSubscription) => `${subscription_id} ${expiry}`;

/** Somebody who buys for this phone alone has no plan by then. */
const plansOf = async ({ clientId }: PlanWish) => (clientId === currentClientId() ? refreshPlans() : []);

async function orderAndPay(wish: PlanWish, till: Till): Promise<void> {
  try {
    const [order, plans] = await Promise.all([till.order(wish), plansOf(wish)]);
    // With the purchase the present plan ends, and that can be the bigger one.
    if (!plans) throw new Error('Nobody can say which plan would end');
    const held = plans.find(({ plan_code }) => plan_code === wish.planCode);
    const present = planToGiveUp(plans, { plan_code: wish.planCode });
    await till.untilInFront?.();
    if (!isBuyerHere()) return notPaid(wish, 'failed', TRY_AGAIN);
    tell({ type: 'orderArrived', wish, price: order.price, present });
    if (purchase.step !== 'paying' || purchase.wish !== wish) return;
    const outcome = await order.pay();
    if (outcome.status !== 'paid') return notPaid(wish, outcome.status, outcome.error);
    const payment = { ...outcome.payment, termBefore: held && termOf(held) };
    void keepPayment(payment);
    tell({ type: 'paid', payment });
    await report(payment);
  } catch (error) {
    notPaid(wish, await whyNotSold(wish, error), reasonOf(error));
  }
}

const OWNED = 409;

async function whyNotSold({ planCode }: PlanWish, error: unknown): Promise<NoPurchase> {
  if (await isSignInExpired(error)) return 'signInExpired';
  if (refusalStatus(error) !== OWNED) return 'failed';
  // The gateway can have told the server of a payment that the app never heard of.
  const plans = (await plansIfKnown()) ?? [];
  if (!plans.some((plan) => plan.plan_code === planCode && isLive(plan))) return 'failed';
  welcomePlans(plans);
  return 'owned';
}

function notPaid(wish: PlanWish, reason: NoPurchase, message: string): void {
  tell({ type: 'notPaid', wish, reason, message });
  // A link can have closed the page under the payment. The next purchase must not take this end for its own.
  if (watchers.size === 0) leavePurchase();
}

/** Reports what an earlier run of the app could not. */
export async function reportKeptPayment(): Promise<void> {
  const payment = await keptPaymentOf(currentClientId()).catch(() => undefined);
  if (payment && tell({ type: 'olderPaymentFound', payment })) await report(payment);
}

const REPORTS = {
  gateway: constUrls.subscribeplancallback,
  appStore: constUrls.applepaysubscribe,
  appStoreUpgrade: constUrls.upgradePlanApple,
};

/** By these the server says that it takes no such payment. Everything else may be better next time. */
const REFUSALS = [400, 402, 409, 422];

type Answer = 'accepted' | 'refused' | undefined;

/** What the server says to a payment; nothing when it could not be asked. */
async function sendReceipt({ reportTo, receipt, clientId }: Payment): Promise<Answer> {
  try {
    await plainRequest.post(REPORTS[reportTo], receipt, {
      headers: await accountHeaders(clientId),
      timeout: WAIT_FOR_MONEY,
    });
    return 'accepted';
  } catch (error) {
    return REFUSALS.includes(refusalStatus(error) ?? 0) ? 'refused' : undefined;
  }
}

/** The page of the purchase shows its end. When nobody is there any more, the news has to find them. */
function end(event: PurchaseEvent, sayIt: () => void): void {
  tell(event);
  if (watchers.size > 0) return;
  sayIt();
  leavePurchase();
}

/** Whoever signs out makes room for the next purchase at once, also while the server is slow to answer. */
function isStillReported(payment: Payment): boolean {
  if (currentClientId() !== payment.clientId) tell({ type: 'buyerGone', payment });
  return isReporting(purchase, payment);
}

async function report(payment: Payment): Promise<void> {
  const stopWatching = store.subscribe(() => void isStillReported(payment));
  await reportUntilDecided(payment).finally(stopWatching);
}

/** Tells the server of a payment until it has switched the plan on, or has refused the payment for good. */
async function reportUntilDecided(payment: Payment): Promise<void> {
  const { id, planName } = payment;
  let isAccepted = false;
  for (let tries = 1; ; tries += 1) {
    const answer = await sendReceipt(payment);
    // A payment that has been accepted may be refused the second time. Only its plan is still to come.
    isAccepted ||= answer === 'accepted';
    const plans = answer && (await plansIfKnown());
    if (!isStillReported(payment)) return;

    if (plans && hasBought(plans, payment, isAccepted)) {
      takeOver(plans, payment);
      return end({ type: 'reportAccepted' }, () =>
        showSuccessMessage(`You have successfully subscribed to ${planName}`),
      );
    }
    if (plans && answer === 'refused' && !isAccepted) {
      void forgetPayment(payment);
      const message = `The payment ${id} could not be confirmed. If money has left your account, please write to ${config.SUPPORT_EMAIL}.`;
      return end({ type: 'reportRefused', message }, () => showAlert({ title: planName, message }));
    }
    if (tell({ type: 'reportLost' }) && watchers.size === 0)
      showInfoMessage(`We are still confirming your payment for ${planName}.`);
    await nextTry(tries, payment);
    if (!isStillReported(payment)) return;
  }
}

/**
 * Whether the plan is among the user's plans: before that it does not count as bought. It is there after a refusal as
 * well when an earlier report was accepted, whose answer has been lost.
 */
const hasBought = (
  plans: UserSubscription[],
  { planCode, termBefore }: Payment,
  isAccepted: boolean,
): boolean =>
  plans.some(
    (plan) => plan.plan_code === planCode && isLive(plan) && (isAccepted || termOf(plan) !== termBefore),
  );

function takeOver(plans: UserSubscription[], payment: Payment): void {
  if (payment.reportTo !== 'gateway') void appStorePurchase.finish(payment.id);
  void forgetPayment(payment);
  const [before] = store.getState().plansReducer.mySubscriptionPlans;
  welcomePlans(plans);
  // A free pack that nobody has been congratulated on yet has ended with this.
  store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: false }));
  // After a restart, the new plan can be known before its payment has been reported.
  const isUpgradable = !!before?.price && before.plan_code !== payment.planCode;
  store.dispatch(
    setPaymentSuccessBanner({ show: true, planName: payment.planName, details: '', isUpgradable }),
  );
}

const FIRST_PAUSE = 3000;
const LONGEST_PAUSE = 60_000;

let tryNow = () => {};
/** For somebody who does not want to wait for the next try. */
export function reportNow(): void {
  tell({ type: 'tryNowPressed' });
  tryNow();
}

/** Waits longer from try to try, but not when the connection comes back or the buyer signs out. */
function nextTry(tries: number, payment: Payment): Promise<void> {
  return new Promise((resolve) => {
    const goOn = () => {
      clearTimeout(timer);
      stopListening();
      stopWatching();
      resolve();
    };
    const timer = setTimeout(goOn, Math.min(FIRST_PAUSE * 2 ** (tries - 1), LONGEST_PAUSE));
    const stopListening = onConnectionChange(({ isConnected }) => isConnected && goOn());
    const noticeSignOut = () => {
      if (!isStillReported(payment)) goOn();
    };
    const stopWatching = store.subscribe(noticeSignOut);
    tryNow = goOn;
    noticeSignOut();
  });
}
