import { useEffect, useSyncExternalStore } from 'react';
import { createSameUserCheck } from '@/api/authStorage';
import { getRefusalMessage, getErrorStatus } from '@/api/httpRequest';
import type { UserSubscription } from '@/constants/records';
import { showAlert } from '@/platform/alert';
import { retryUntilLoaded } from '@/platform/retry';
import { isOffline } from '@/platform/whenConnected';
import { appStorePurchase } from '@/platform/payment/appStorePurchase';
import { setPaymentSuccessBanner } from '@/store/actions/user';
import { store } from '@/store/store';
import { UI_TEXT } from '@/theme/uiText';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { SECOND } from '@/utils/dates';
import { showInfoMessage, showSuccessMessage, TRY_AGAIN } from '@/utils/flashMessages';
import { createListenerList } from '@/utils/listenerList';
import { whenNoVideoIsPlaying } from '@/utils/playingVideos';
import { getCurrentClientId } from '../currentUser';
import { checkIfSignInExpired, showLoginRequiredIfExpired } from '../loginRequired';
import { dedupeRequests } from '../userRequests';
import { isFreePack } from '../plans/isFreePack';
import { tryFetchPlans, fetchPlans, waitForPlans, applyPlansAndReloadContent } from '../plans/userPlans';
import { findActivePlans, isSamePlan } from '../plans/planCoverage';
import { retryUnlessUserChanged } from '../retryUnlessUserChanged';
import { forgetOrKeepForGuest, prepareGuestTransfer } from './guestPlan';
import {
  forgetPendingPayment,
  forgetReplacedGuestPayments,
  checkIfPlanStayedOnGuestAccount,
  savePendingPayment,
  getPendingPayments,
} from './pendingPayments';
import {
  forgetLostPayment,
  saveLostPayment,
  pruneLostPayments,
  transferLostPayments,
  useLostPayments,
} from './lostPayments';
import {
  combineActivePlans,
  isManualRenewal,
  getLostServicesText,
  getSelectedPlan,
  combinePlansToReplace,
  getAlreadySubscribedMessage,
} from './planSwitch';
import { canBankStillConfirm, decideOutcome, findPaidPlan, getTermKeys } from './purchaseOutcome';
import {
  getLostPaymentText,
  getPendingPaymentTextWithSupport,
  getPendingPaymentText,
  explainMissingPlan,
  type PurchaseResult,
  type PaymentSheetResult,
} from './purchaseMessages';
import {
  isAppStorePayment,
  isSettling,
  isGuestTransfer,
  NO_PURCHASE,
  purchaseReducer,
  type NotBoughtReason,
  type Payment,
  type PlanSelection,
  type PurchaseEvent,
} from './purchaseState';
import { reportPayment } from './reportPayment';
import { switchToGuestAccount, findLatePayment, type Checkout } from './checkouts';

// There is only one purchase at a time, even if several pages show it. Once its payment sheet has opened, the purchase
// continues even if the user leaves the page or restarts the app. `decideOutcome` decides how it ends.
//
// The buyer is the user who started the purchase. They may have signed out since, or may not have an account yet.

let purchase = NO_PURCHASE;
const changeListeners = createListenerList();

/** Returns whether the event changed anything. */
function updatePurchase(event: PurchaseEvent): boolean {
  const nextPurchase = purchaseReducer(purchase, event);
  if (nextPurchase === purchase) return false;
  purchase = nextPurchase;
  changeListeners.notify();
  return true;
}

let focusedPurchasePageCount = 0;

/**
 * Registers the purchase page while it's in front, because it then shows how the purchase ended. Otherwise, the app
 * tells the user in a message or an alert.
 */
export function useRegisterPurchasePage(isFocused: boolean): void {
  useEffect(() => {
    if (!isFocused) return undefined;
    focusedPurchasePageCount += 1;
    return () => void (focusedPurchasePageCount -= 1);
  }, [isFocused]);
}

export const usePurchase = () => useSyncExternalStore(changeListeners.add, () => purchase);

const mayHaveBeenPaid = (payment: Payment) => !!payment.receipt || canBankStillConfirm(payment);

/** Messages about payments that haven't activated a plan: the one that is still pending, if any, and lost ones. */
export function useMissingPlanMessages(): string[] {
  const currentPurchase = usePurchase();
  const lostPaymentTexts = useLostPayments().map(getLostPaymentText);
  return currentPurchase.step === 'settling' && mayHaveBeenPaid(currentPurchase.payment)
    ? [getPendingPaymentTextWithSupport(currentPurchase.payment), ...lostPaymentTexts]
    : lostPaymentTexts;
}

/**
 * Whether the current user is still the buyer. The buyer may sign out on another page while the purchase page is still
 * open below it, and must not be charged after that.
 */
let isSameBuyer = createSameUserCheck();

/**
 * Buys a plan. Does nothing while the user is paying for another one. If an earlier purchase is still being settled,
 * only checks that one again.
 */
export async function buyPlan(selection: PlanSelection, checkout: Checkout): Promise<void> {
  if (!updatePurchase({ type: 'purchaseRequested', selection })) return checkPaymentNow();
  isSameBuyer = createSameUserCheck();
  let olderPayment: Payment | undefined;
  let lostPayments: Payment[];
  try {
    olderPayment = await findOlderPayment(selection.clientId);
    // The user bought this plan as a guest, and it wasn't added to their account. The App Store won't sell it twice.
    if (!olderPayment && (await checkIfPlanStayedOnGuestAccount(selection.clientId, selection.planCode)))
      return endWithoutOrder(
        selection,
        'cancelled',
        `${selection.planName} wasn’t added to your account, and you haven’t been charged again.`,
      );
    lostPayments = await pruneLostPayments(selection.clientId);
  } catch (error) {
    logIfBug(error);
    // Don't start a purchase if the app can't check for earlier payments, because the user might pay twice.
    return endWithoutOrder(selection, 'failed', TRY_AGAIN);
  }
  if (olderPayment && updatePurchase({ type: 'olderPaymentFound', payment: olderPayment })) {
    if (olderPayment.receipt && checkout.guestAccount) switchToGuestAccount(checkout.guestAccount);
    const result = await settle(olderPayment);
    if (!result) return;
    // Only start the new purchase if the plan of the older payment has ended. Otherwise, show that payment's outcome.
    if (
      result.outcome !== 'planEnded' ||
      !updatePurchase({ type: 'olderPlanEnded', payment: olderPayment, selection })
    )
      return conclude(olderPayment, result);
    cleanUpPayment(olderPayment, result);
  }
  if (lostPayments.length > 0 && !(await confirmPayingAgain(selection, lostPayments, checkout)))
    return endWithoutOrder(selection, 'cancelled', 'You haven’t been charged again.');
  await orderAndPay(selection, checkout);
}

async function confirmPayingAgain(
  { planCode, price }: PlanSelection,
  lostPayments: Payment[],
  checkout: Checkout,
): Promise<boolean> {
  // There is nothing to pay, because a coupon covers the full price. Support may have sent it to make up for the lost
  // payment.
  if (price === 0) return true;
  // If the App Store still has an unfinished purchase of this plan, it returns that one without charging again.
  if (lostPayments.some(isAppStorePayment) && (await appStorePurchase.findUnfinishedPurchaseId(planCode)))
    return true;
  await checkout.waitUntilVisible?.();
  return new Promise((resolve) =>
    showAlert({
      title: 'Before you pay again',
      message: lostPayments.map(getLostPaymentText).join('\n\n'),
      buttons: [
        { text: UI_TEXT.notNow, style: 'cancel', onPress: () => resolve(false) },
        { text: 'Continue', onPress: () => resolve(true) },
      ],
      onDismiss: () => resolve(false),
    }),
  );
}

/** Continues with the order after the user has accepted the server's price or the loss of their current plan. */
export async function confirmOrder(checkout: Checkout): Promise<void> {
  if (updatePurchase({ type: 'orderConfirmed' }) && purchase.step === 'ordering')
    await orderAndPay(purchase.selection, checkout);
}

export const leavePurchase = () => void updatePurchase({ type: 'pageLeft' });

/** Whether the user is buying this plan again. They may now want it in their account, even if they declined before. */
const isBuyingAgain = ({ planCode }: Payment) =>
  'selection' in purchase && purchase.selection.planCode === planCode;

/**
 * Whether this is an App Store payment that the store hasn't confirmed, but may still charge for. This happens if a
 * parent or the bank has to approve the payment, if the app closed while the payment sheet was open, or if the store
 * reported a failure.
 */
const isUnconfirmedAppStorePayment = (payment: Payment) => isAppStorePayment(payment) && !payment.receipt;

/** Finds a payment to check with the server. Skips App Store payments that the store hasn't confirmed. */
async function findPaymentToSettle(buyerId: string): Promise<Payment | undefined> {
  const payments = await getPendingPayments(buyerId);
  // Do this before the loop, which may return early.
  if (payments.some(isUnconfirmedAppStorePayment)) listenForLatePayments();
  for (const pendingPayment of payments) {
    const payment = isUnconfirmedAppStorePayment(pendingPayment)
      ? await findLatePayment(pendingPayment)
      : pendingPayment;
    const paymentToSettle =
      payment && isGuestTransfer(payment)
        ? await prepareGuestTransfer(payment, () => isBuyingAgain(payment))
        : payment;
    if (paymentToSettle) return paymentToSettle;
  }
  return undefined;
}

/** Concurrent callers share one run, because it may ask the user a question. */
const findCurrentUsersPayment = dedupeRequests(() => findPaymentToSettle(getCurrentClientId()));

/** A guest may not be the current user yet: the app only switches to the guest account once they have paid. */
const findOlderPayment = (buyerId: string) =>
  buyerId === getCurrentClientId() ? findCurrentUsersPayment() : findPaymentToSettle(buyerId);

async function orderAndPay(selection: PlanSelection, checkout: Checkout): Promise<void> {
  const order = await placeOrder(checkout, selection);
  // Stop if the user has to confirm the order first, or has left the page.
  if (!order || purchase.step !== 'paying' || purchase.selection !== selection) return;
  const payment = { ...order.payment, openAt: Date.now() };
  const hadUnconfirmedPayment = await checkForUnconfirmedPayment(payment);
  // Save the payment before the sheet opens. If the app closes while the user pays, the next run can then find out how
  // the purchase ended.
  await savePendingPayment(payment);
  const { paid, ...sheetResult } = await order.pay();
  const updatedPayment = { ...payment, ...paid, openAt: Date.now() };
  void savePendingPayment(updatedPayment);
  // The App Store may have returned a lost payment. It's no longer lost, because the app now reports it again.
  void forgetLostPayment(updatedPayment);
  updatePurchase({ type: 'sheetClosed', payment: updatedPayment });
  const result = await settle(updatedPayment, sheetResult);
  if (result) conclude(updatedPayment, result);
  // The App Store may still charge for the earlier request, whose payment `conclude` may have deleted.
  if (hadUnconfirmedPayment && result?.outcome === 'notPaid') await savePendingPayment(updatedPayment);
}

/** Whether the App Store may still charge for an earlier request to buy the same plan. */
const checkForUnconfirmedPayment = async ({ clientId, planCode }: Payment): Promise<boolean> =>
  (await getPendingPayments(clientId).catch(fallbackTo([]))).some(
    (pendingPayment) => isUnconfirmedAppStorePayment(pendingPayment) && pendingPayment.planCode === planCode,
  );

async function placeOrder(checkout: Checkout, selection: PlanSelection) {
  try {
    const plans = await fetchPlans(selection.clientId);
    const message = getAlreadySubscribedMessage(plans, selection);
    if (message) {
      applyPlansAndReloadContent(plans);
      return endWithoutOrder(selection, 'owned', message);
    }
    // The purchase ends the current plan, even if that one has more services.
    const currentPlan = combinePlansToReplace(plans, getSelectedPlan(selection));
    const { price, currency, payment, pay } = await checkout.createOrder(selection, currentPlan);
    await checkout.waitUntilVisible?.();
    if (!isSameBuyer()) return endWithoutOrder(selection, 'failed', TRY_AGAIN);
    // Don't ask about a free pack or a failed renewal: the user loses nothing that they paid for.
    const planToConfirm =
      isFreePack(currentPlan) || isManualRenewal(currentPlan, selection) ? undefined : currentPlan;
    updatePurchase({ type: 'orderArrived', selection, price, currency, currentPlan: planToConfirm });
    return { payment: { ...payment, termBefore: getTermKeys(plans), givesUp: selection.givesUp }, pay };
  } catch (error) {
    return endWithoutOrder(
      selection,
      await getFailureReasonAndUpdatePlans(selection, error),
      getRefusalMessage(error) ?? TRY_AGAIN,
    );
  }
}

/** With this status, the server refuses to sell users a plan that they already have. */
const ALREADY_OWNED_STATUS = 409;

/** Returns why the order failed. If the user already has the plan, also updates the app's copy of their plans. */
async function getFailureReasonAndUpdatePlans(
  selection: PlanSelection,
  error: unknown,
): Promise<NotBoughtReason> {
  if (await checkIfSignInExpired(getErrorStatus(error))) return 'signInExpired';
  if (getErrorStatus(error) !== ALREADY_OWNED_STATUS) return 'failed';
  // The gateway may have only just reported an earlier payment, so check whether the user has the plan by now.
  const plans = (await tryFetchPlans()) ?? [];
  if (!findActivePlans(plans).some((plan) => isSamePlan(plan, getSelectedPlan(selection)))) return 'failed';
  applyPlansAndReloadContent(plans);
  return 'owned';
}

function endWithoutOrder(selection: PlanSelection, reason: NotBoughtReason, message: string): void {
  updatePurchase({ type: 'notOrdered', selection, reason, message });
}

/** Settles a payment that is still pending from an earlier run of the app or from before the sign-in. */
export async function settleOlderPayment(): Promise<void> {
  void transferLostPayments().catch(logIfBug);
  const findAndSettle = async () => {
    const buyerId = getCurrentClientId();
    const payment = await findCurrentUsersPayment();
    // If the user has changed, leave the payment alone. A sign-in starts its own check.
    if (
      !payment ||
      buyerId !== getCurrentClientId() ||
      !updatePurchase({ type: 'olderPaymentFound', payment })
    )
      return true;
    // The app switches to the guest account once a guest has paid. It may have closed before it got that far.
    if (!buyerId) switchToGuestAccount({ clientId: payment.clientId });
    const result = await settle(payment);
    if (result) conclude(payment, result);
    return true;
  };
  // Run even offline, so that users who have paid see that their payment is being confirmed.
  const isDone = await findAndSettle().catch(fallbackTo(false));
  if (!isDone) await retryUnlessUserChanged(findAndSettle);
}

const listenForLatePayments = () => appStorePurchase.onLatePayment(() => void settleOlderPayment());

/**
 * Returns the buyer's current plan, which they have probably bought since this payment. Ignores free packs and the plan
 * that they agreed to give up.
 */
async function findPlanBoughtSince({ clientId, givesUp }: Payment): Promise<UserSubscription | undefined> {
  const currentPlan = combineActivePlans(await fetchPlans(clientId).catch(fallbackTo([])));
  return isFreePack(currentPlan) || currentPlan?.plan_code === givesUp ? undefined : currentPlan;
}

/** Servers usually activate a plan within this time after the app has reported its payment. */
const USUAL_ACTIVATION_TIME = 8 * SECOND;
const wasJustReported = ({ toldAt = 0 }: Payment): boolean => Date.now() - toldAt < USUAL_ACTIVATION_TIME;

/** Reports the payment to the server, and decides its outcome from the response and the user's plans. */
async function reportAndCheckPayment(
  payment: Payment,
  sheetResult: PaymentSheetResult,
  { shouldRefreshReceipt = false } = {},
): Promise<PurchaseResult> {
  // Mutate the payment in place, here and below: `isSettling` compares payments by identity.
  if (payment.receipt && sheetResult.sheetStatus === 'unknown' && !isGuestTransfer(payment))
    payment.alsoEnds ??= await findPlanBoughtSince(payment);
  if (payment.receipt && !payment.toldAt) {
    payment.toldAt = Date.now();
    void savePendingPayment(payment);
  }
  const reportResult = await reportPayment(payment, { shouldRefreshReceipt });
  // Don't overwrite a guest's payment that has moved to another account.
  if (
    reportResult === 'accepted' &&
    !payment.isAccepted &&
    (!payment.isGuests || isSettling(purchase, payment))
  ) {
    payment.isAccepted = true;
    void savePendingPayment(payment);
  }
  const decideOutcomeWith = (plans?: UserSubscription[]) =>
    decideOutcome({ payment, sheetStatus: sheetResult.sheetStatus, reportResult, plans, now: Date.now() });
  let plans = await fetchPlans(payment.clientId).catch((error) => {
    void showLoginRequiredIfExpired(error);
    return undefined;
  });
  if (
    reportResult === 'accepted' &&
    plans &&
    decideOutcomeWith(plans) === 'undecided' &&
    wasJustReported(payment)
  )
    plans = await waitForPlans(
      (newPlans) => decideOutcomeWith(newPlans) !== 'undecided',
      USUAL_ACTIVATION_TIME,
    );
  const outcome = decideOutcomeWith(plans);
  // The receipt on the phone may be from before the purchase, so try again with a new one. If a guest has already got
  // their plan with this receipt, it isn't outdated.
  const mayNeedNewReceipt = isAppStorePayment(payment) && !payment.guestsPlan && !shouldRefreshReceipt;
  if (mayNeedNewReceipt && reportResult === 'refused' && outcome === 'lost')
    return reportAndCheckPayment(payment, sheetResult, { shouldRefreshReceipt: true });
  return { ...sheetResult, outcome, reportResult, plans };
}

type Settlement = { tryNow(): void; finish(): void };
let currentSettlement: Settlement | undefined;

/**
 * Keeps asking the server until the outcome is final. Resolves with undefined if the buyer signs out or says they
 * didn't pay.
 */
async function settle(
  payment: Payment,
  sheetResult: PaymentSheetResult = { sheetStatus: 'unknown' },
): Promise<PurchaseResult | undefined> {
  const outcome = decideOutcome({ payment, sheetStatus: sheetResult.sheetStatus, now: Date.now() });
  // If the gateway's payment sheet reports that the user hasn't paid, don't ask the server. The App Store may have
  // charged them anyway, so ask unless the phone is offline.
  if (outcome !== 'undecided' && (isOffline() || !isAppStorePayment(payment)))
    return { ...sheetResult, outcome };
  // The app only switches to a guest account once the guest has paid.
  const buyerId = payment.receipt ? payment.clientId : getCurrentClientId();
  return new Promise((resolve) => {
    let result: PurchaseResult | undefined;
    const check = async () => {
      result = await reportAndCheckPayment(payment, sheetResult);
      return result.outcome !== 'undecided';
    };
    const handleCheck = (isDecided: boolean) => {
      if (isDecided) return finish();
      if (result?.reportResult && wasJustReported(payment)) return;
      if (
        updatePurchase({ type: 'outcomeDelayed' }) &&
        focusedPurchasePageCount === 0 &&
        mayHaveBeenPaid(payment)
      )
        showInfoMessage(getPendingPaymentText(payment));
    };
    const retry = retryUntilLoaded(check, handleCheck, { maxAttempts: Infinity, hasPriority: true });
    const finish = () => {
      retry.stop();
      unsubscribe();
      if (currentSettlement === settlement) currentSettlement = undefined;
      resolve(isSettling(purchase, payment) ? result : undefined);
    };
    /** Stops when the buyer signs out, so that the next user can buy a plan immediately, even if the server is slow. */
    const finishIfSignedOut = () => {
      if (getCurrentClientId() === buyerId) return;
      updatePurchase({ type: 'abandoned', payment });
      finish();
    };
    const unsubscribe = store.subscribe(finishIfSignedOut);
    const settlement = { tryNow: retry.tryNow, finish };
    currentSettlement = settlement;
    finishIfSignedOut();
  });
}

/**
 * Deletes a settled payment from the device. Keeps it if the store may still charge for it, or if a guest's plan still
 * has to move to an account. Lost payments get a record of their own: see `lostPayments.ts`.
 */
function cleanUpPayment(payment: Payment, result: PurchaseResult): void {
  const { outcome, sheetStatus } = result;
  if (isAppStorePayment(payment)) {
    if (outcome === 'awaitingApproval' || (outcome === 'notPaid' && sheetStatus === 'failed'))
      return listenForLatePayments();
    if (outcome === 'bought') void forgetReplacedGuestPayments(payment);
    if (outcome === 'bought' || outcome === 'planEnded') void appStorePurchase.finish(payment.id);
  }
  if (outcome === 'lost' && !isGuestTransfer(payment)) void saveLostPayment(payment);
  void forgetOrKeepForGuest(payment, result);
}

/** The app keeps the payment until the user has seen these outcomes, on the purchase page or in an alert. */
const REASONS_USER_MUST_SEE: NotBoughtReason[] = ['lost', 'notReceived', 'stayedOnGuestAccount'];

/** Applies the final outcome, and shows it to the user. */
function conclude(payment: Payment, result: PurchaseResult): void {
  const { outcome, plans = [] } = result;
  if (outcome === 'bought') {
    cleanUpPayment(payment, result);
    applyPlansAndShowBanner(plans, payment);
    updatePurchase({ type: 'planArrived' });
    const { planName, alsoEnds } = payment;
    const message = `You have successfully subscribed to ${planName}`;
    const lostServicesText = alsoEnds && getLostServicesText(alsoEnds, combineActivePlans(plans) ?? {});
    if (lostServicesText)
      whenNoVideoIsPlaying(() =>
        showAlert({
          title: planName,
          message: `${message}. It replaces your ${alsoEnds?.name}.${lostServicesText}`,
        }),
      );
    else if (focusedPurchasePageCount === 0) showSuccessMessage(message);
  } else {
    const { reason, message } = explainMissingPlan(payment, result);
    if (outcome === 'planEnded') applyPlansAndReloadContent(plans);
    updatePurchase({ type: 'notBought', reason, message });
    const canCleanUp = focusedPurchasePageCount > 0 || !REASONS_USER_MUST_SEE.includes(reason);
    if (canCleanUp) cleanUpPayment(payment, result);
    // For `notReceived`, it's enough to tell users when they next buy a plan, because hardly anyone who closes the
    // sheet has paid.
    else if (reason !== 'notReceived')
      // Keep the payment until the alert opens. If the app closes before that, the next run shows the alert.
      whenNoVideoIsPlaying(() => {
        cleanUpPayment(payment, result);
        showAlert({ title: payment.planName, message });
      });
  }
}

function applyPlansAndShowBanner(plans: UserSubscription[], payment: Payment): void {
  const [previousPlan] = store.getState().plansReducer.mySubscriptionPlans;
  applyPlansAndReloadContent(plans);
  // Whether the banner says "upgraded". After a restart, `previousPlan` may already be the new plan.
  const isUpgradable =
    !!previousPlan &&
    !isFreePack(previousPlan) &&
    previousPlan.plan_code !== findPaidPlan(payment, plans)?.plan_code;
  store.dispatch(
    setPaymentSuccessBanner({ show: true, planName: payment.planName, details: '', isUpgradable }),
  );
}

/** Call this if the payment sheet has closed without a result, and the user says they haven't paid. */
export function confirmNotPaid(): void {
  if (purchase.step !== 'settling' || purchase.payment.receipt) return;
  const { payment } = purchase;
  void forgetPendingPayment(payment);
  updatePurchase({ type: 'abandoned', payment });
  currentSettlement?.finish();
}

export function checkPaymentNow(): void {
  updatePurchase({ type: 'retryRequested' });
  currentSettlement?.tryNow();
}
