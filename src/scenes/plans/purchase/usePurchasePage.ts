import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { useIsFocused, useNavigation, useRoute } from '@react-navigation/native';
import { getCurrentClientId } from '@/account/currentUser';
import { showLoginRequired } from '@/account/loginRequired';
import {
  confirmOrder,
  buyPlan,
  leavePurchase,
  checkPaymentNow,
  confirmNotPaid,
  useRegisterPurchasePage,
  usePurchase,
} from '@/account/purchase/purchase';
import { getPendingPaymentText } from '@/account/purchase/purchaseMessages';
import {
  isPurchaseOver,
  NO_PURCHASE,
  type NotBoughtReason,
  type Purchase,
} from '@/account/purchase/purchaseState';
import { createAppStoreCheckout, gatewayCheckout, type Checkout } from '@/account/purchase/checkouts';
import { useLogout } from '@/account/useLogout';
import { createSameUserCheck } from '@/api/authStorage';
import { announce } from '@/platform/screenReader';
import { pickReturnParams } from '@/components/plan/openPlan';
import { openTitleToWatch } from '@/components/plan/openTitleToWatch';
import type { GuestAccount } from '@/constants/pageParams';
import type { SubscriptionPlan } from '@/constants/records';
import { contextStore } from '@/context-store/contextStore';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { SECOND } from '@/utils/dates';
import { showErrorMessage, showInfoMessage, showSuccessMessage, TRY_AGAIN } from '@/utils/flashMessages';
import { getAppliedCoupon, applyServerPrice } from '../coupon/coupon';

/** Creates the checkout for each route that opens this page. */
const CHECKOUT_CREATORS: Record<string, (guest?: GuestAccount) => Checkout> = {
  PurchaseRazorPay: () => gatewayCheckout,
  InApp: createAppStoreCheckout,
  InAppPurchase: () => createAppStoreCheckout(),
};

const NO_PLAN: SubscriptionPlan = {};

/** The purchase page shows these outcomes itself. For any other, it closes and a message appears. */
const OUTCOME_HEADINGS: Partial<Record<NotBoughtReason, string>> = {
  awaitingApproval: 'Waiting for approval',
  lost: 'The payment was not accepted',
  stayedOnGuestAccount: 'One more step',
  notReceived: 'No payment received',
};
export const getOutcomeHeading = (purchase: Purchase) =>
  purchase.step === 'notBought' ? OUTCOME_HEADINGS[purchase.reason] : undefined;

/** Buys the plan from the page's parameters. Then leaves the page, unless the outcome is in `OUTCOME_HEADINGS`. */
export function usePurchasePage() {
  const { name: routeName } = useRoute();
  const { plansData: plan = NO_PLAN, isDummy, dummydata, ...returnParams } = usePageParams<'InApp'>();
  const navigation = useAppNavigation();
  const [endSession] = useLogout();
  const isFocused = useIsFocused();
  useRegisterPurchasePage(isFocused);
  const currentPurchase = usePurchase();
  /** The purchase when this page opened. If it was already over, its outcome has nothing to do with this page. */
  const [initialPurchase] = useState(currentPurchase);
  const purchase =
    currentPurchase === initialPurchase && isPurchaseOver(currentPurchase) ? NO_PURCHASE : currentPurchase;
  const guest = isDummy ? dummydata : undefined;
  // Remember the service, because other pages may change it in the store during the purchase.
  const [serviceId] = useState(() => contextStore.getState().currentProviderId);
  const checkout = useMemo(
    (): Checkout => ({
      ...CHECKOUT_CREATORS[routeName](guest),
      waitUntilVisible: () => new Promise(navigation.whenVisible),
    }),
    [routeName, guest, navigation],
  );

  const { getState } = useNavigation();
  const returnToPlan = () => {
    if (purchase.step === 'confirming' && purchase.price && purchase.currency === purchase.selection.currency)
      applyServerPrice(plan, purchase.price);
    // Several pages use this route to switch plans on an iPhone. Go back to the one that opened it.
    if (routeName === 'InAppPurchase') return navigation.goBack();
    const isPlanPageOpen = getState()?.routes.some(({ name }) => name === 'SubscriptionPlanDetail');
    // If the plan's page isn't open, it replaces this one, so that going back from there doesn't lead here.
    navigation[isPlanPageOpen ? 'navigate' : 'replace']('SubscriptionPlanDetail', {
      item: plan,
      ...pickReturnParams(returnParams),
    });
  };

  const [pageOpenedAt] = useState(Date.now);
  /**
   * Whether the user has closed the payment sheet that this page opened, probably without paying. In that case, they
   * return to the plan. The page only asks "Have you paid?" about payments from before it opened.
   */
  const hasClosedPaymentSheet =
    purchase.step === 'settling' &&
    !purchase.payment.receipt &&
    (purchase.payment.openAt ?? 0) >= pageOpenedAt;

  const [isChecking, setIsChecking] = useState(false);
  const isSettlingWithoutDelay = purchase.step === 'settling' && !purchase.isDelayed;
  useEffect(() => {
    if (!isChecking || isSettlingWithoutDelay) return undefined;
    // Show the check for a second longer, because most responses arrive too fast for users to notice it.
    const timer = setTimeout(() => setIsChecking(false), SECOND);
    return () => clearTimeout(timer);
  }, [isChecking, isSettlingWithoutDelay]);

  const buy = () => {
    const coupon = routeName === 'PurchaseRazorPay' ? getAppliedCoupon(plan) : undefined;
    void buyPlan(
      {
        planCode: plan.plan_code ?? '',
        planName: plan.name ?? '',
        price: coupon?.priceAfterDiscount ?? plan.plan_discount?.price_after_discount,
        currency: plan.currency_symbol || '₹',
        coupon: coupon?.couponName,
        duration: plan.duration,
        services: plan.providers,
        titleToWatch: returnParams.movieOrShowData,
        clientId: guest?.clientId ?? getCurrentClientId(),
      },
      checkout,
    );
  };
  const buyOnMount = useEffectEvent(buy);
  useEffect(() => {
    buyOnMount();
    return leavePurchase;
  }, []);

  const hasStarted = useRef(false);
  const [isSameBuyer] = useState(createSameUserCheck);
  const handleOutcome = useEffectEvent(() => {
    if (purchase.step === 'none' && hasStarted.current) {
      // The purchase was dropped: the buyer has signed out, or another purchase has replaced it.
      returnToPlan();
      if (!isSameBuyer()) showErrorMessage(TRY_AGAIN);
      return;
    }
    if (purchase.step === 'bought') {
      const message = `You have successfully subscribed to ${purchase.payment.planName}`;
      // Premium shows the message on a banner. Announce it, because screen readers reach the banner late.
      if (openTitleToWatch(navigation, returnParams, serviceId)) showSuccessMessage(message);
      else announce(message);
      return;
    }
    if (purchase.step === 'settling' && purchase.isDelayed && hasClosedPaymentSheet) {
      returnToPlan();
      return showInfoMessage(getPendingPaymentText(purchase.payment));
    }
    if (purchase.step !== 'notBought' || getOutcomeHeading(purchase)) return;
    if (purchase.reason === 'owned') {
      openTitleToWatch(navigation, returnParams, serviceId);
      return showInfoMessage(purchase.message);
    }
    returnToPlan();
    if (purchase.reason === 'signInExpired') showLoginRequired(endSession);
    else if (purchase.reason === 'cancelled') showInfoMessage(purchase.message);
    else showErrorMessage(purchase.message);
  });
  // A link may have opened a page over this one. Don't take the user away from it.
  useEffect(() => {
    if (isFocused) handleOutcome();
    hasStarted.current ||= purchase.step !== 'none';
  }, [purchase, isFocused]);

  return {
    plan,
    purchase,
    hasClosedPaymentSheet,
    /** Whether the user has tapped "Check Again" and is waiting for the result. */
    isChecking,
    checkAgain() {
      if (isChecking) return;
      setIsChecking(true);
      checkPaymentNow();
    },
    confirmOrder: () => void confirmOrder(checkout),
    confirmNotPaidAndRetry() {
      confirmNotPaid();
      // The user came here to buy a plan, so try that again.
      buy();
    },
    returnToPlan,
    keepBrowsing: () => void openTitleToWatch(navigation, returnParams, serviceId),
  };
}
