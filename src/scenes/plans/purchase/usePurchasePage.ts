import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { useIsFocused, useNavigation, useRoute } from '@react-navigation/native';
import { currentClientId } from '@/account/currentUser';
import { showLoginRequired } from '@/account/loginRequired';
import {
  confirmOrder,
  buyPlan,
  leavePurchase,
  retryNow,
  confirmNotPaid,
  usePurchase,
} from '@/account/purchase/purchase';
import { waitingText } from '@/account/purchase/purchaseMessages';
import { isOver, NO_PURCHASE, type NoPurchaseReason, type Purchase } from '@/account/purchase/purchaseState';
import { appStoreCheckout, gatewayCheckout, type Checkout } from '@/account/purchase/checkouts';
import { useLogout } from '@/account/useLogout';
import { createSameUserCheck } from '@/api/authStorage';
import { announce } from '@/platform/screenReader';
import { openTitleToWatch } from '@/components/plan/openTitleToWatch';
import type { GuestAccount } from '@/constants/pageParams';
import type { SubscriptionPlan } from '@/constants/records';
import { contextStore } from '@/context-store/contextStore';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { SECOND } from '@/utils/dates';
import { showErrorMessage, showInfoMessage, showSuccessMessage, TRY_AGAIN } from '@/utils/flashMessages';
import { couponOf, applyServerPrice } from '../coupon/coupon';

const CHECKOUTS: Record<string, (guest?: GuestAccount) => Checkout> = {
  PurchaseRazorPay: () => gatewayCheckout,
  InApp: appStoreCheckout,
  InAppPurchase: () => appStoreCheckout(),
};

const NO_PLAN: SubscriptionPlan = {};

/** Titles of the outcomes that stay on the purchase page, so that users can read them in their own time. */
const NEWS: Partial<Record<NoPurchaseReason, string>> = {
  waiting: 'Waiting for approval',
  refused: 'The payment was not accepted',
  leftWithGuest: 'One more step',
  unheard: 'No payment received',
};
export const getOutcomeTitle = (purchase: Purchase) =>
  purchase.step === 'ended' ? NEWS[purchase.reason] : undefined;

/** Buys the plan that the page was opened with, and leaves the page when the purchase is over. */
export function usePurchasePage() {
  const { name: route } = useRoute();
  const { plansData: plan = NO_PLAN, isDummy, dummydata, ...wanted } = usePageParams<'InApp'>();
  const { movieOrShowData, movieORShowSeoURL, navigateBackToDetails } = wanted;
  const navigation = useAppNavigation();
  const [endSession] = useLogout();
  const isInFront = useIsFocused();
  const present = usePurchase(isInFront);
  /**
   * The previous purchase. It may have ended under a link's page, and this page must not take that outcome for its own.
   */
  const [before] = useState(present);
  const purchase = present === before && isOver(present) ? NO_PURCHASE : present;
  const guest = isDummy ? dummydata : undefined;
  /** The service that the title was opened for. Saved here because pages below change it once the plan arrives. */
  const [service] = useState(() => contextStore.getState().currentProviderId);
  const till = useMemo(
    (): Checkout => ({
      ...CHECKOUTS[route](guest),
      waitUntilInFront: () => new Promise(navigation.whenInFront),
    }),
    [route, guest, navigation],
  );

  const { getState } = useNavigation();
  const backToPlan = () => {
    if (purchase.step === 'asking' && purchase.price && purchase.currency === purchase.selection.currency)
      applyServerPrice(plan, purchase.price);
    // Go back to the page that offered the upgrade.
    if (route === 'InAppPurchase') return navigation.goBack();
    const isOpen = getState()?.routes.some(({ name }) => name === 'SubscriptionPlanDetail');
    // Don't leave this page below the plan's: there is nothing on it to come back to.
    navigation[isOpen ? 'navigate' : 'replace']('SubscriptionPlanDetail', {
      item: plan,
      ...{ movieOrShowData, movieORShowSeoURL, navigateBackToDetails },
    });
  };

  const [openedAt] = useState(Date.now);
  /**
   * The user has just closed the payment sheet, and returns to the plan. Only users who come to pay again are asked
   * about an earlier payment.
   */
  const isBackFromSheet =
    purchase.step === 'settling' && !purchase.payment.receipt && (purchase.payment.openAt ?? 0) >= openedAt;

  const [isChecking, setIsChecking] = useState(false);
  const isAsked = purchase.step === 'settling' && !purchase.isDelayed;
  useEffect(() => {
    if (!isChecking || isAsked) return undefined;
    // Show the check for a second longer, as most answers come too fast to notice it.
    const timer = setTimeout(() => setIsChecking(false), SECOND);
    return () => clearTimeout(timer);
  }, [isChecking, isAsked]);

  const buy = () => {
    const coupon = route === 'PurchaseRazorPay' ? couponOf(plan) : undefined;
    void buyPlan(
      {
        planCode: plan.plan_code ?? '',
        planName: plan.name ?? '',
        price: coupon?.priceAfterDiscount ?? plan.plan_discount?.price_after_discount,
        currency: plan.currency_symbol || '₹',
        coupon: coupon?.couponName,
        duration: plan.duration,
        services: plan.providers,
        title: movieOrShowData,
        clientId: guest?.clientId ?? currentClientId(),
      },
      till,
    );
  };
  const buyAtOnce = useEffectEvent(buy);
  useEffect(() => {
    buyAtOnce();
    return leavePurchase;
  }, []);

  const hasBegun = useRef(false);
  const [isBuyerHere] = useState(createSameUserCheck);
  const leaveAtEnd = useEffectEvent((now: Purchase) => {
    if (now.step === 'none' && hasBegun.current) {
      // The buyer has signed out, or has bought something else. Nothing more will happen on this page.
      backToPlan();
      if (!isBuyerHere()) showErrorMessage(TRY_AGAIN);
      return;
    }
    if (now.step === 'bought') {
      const news = `You have successfully subscribed to ${now.payment.planName}`;
      // Premium shows it on a banner, which screen readers reach late.
      if (openTitleToWatch(navigation, wanted, service)) showSuccessMessage(news);
      else announce(news);
      return;
    }
    if (now.step === 'settling' && now.isDelayed && isBackFromSheet) {
      backToPlan();
      return showInfoMessage(waitingText(now.payment));
    }
    if (now.step !== 'ended' || getOutcomeTitle(now)) return;
    if (now.reason === 'owned') {
      openTitleToWatch(navigation, wanted, service);
      return showInfoMessage(now.message);
    }
    backToPlan();
    if (now.reason === 'signInExpired') showLoginRequired(endSession);
    else if (now.reason === 'cancelled') showInfoMessage(now.message);
    else showErrorMessage(now.message);
  });
  // A link may have opened its page over this one. Don't take the user away from there.
  useEffect(() => {
    if (isInFront) leaveAtEnd(purchase);
    hasBegun.current ||= purchase.step !== 'none';
  }, [purchase, isInFront]);

  return {
    plan,
    purchase,
    isBackFromSheet,
    /** The user has pressed "Check Again". */
    isChecking,
    checkAgain() {
      if (isChecking) return;
      setIsChecking(true);
      retryNow();
    },
    agree: () => void confirmOrder(till),
    sayNotPaid() {
      confirmNotPaid();
      // Users are asked this when they come to pay, so continue with the purchase.
      buy();
    },
    backToPlan,
    goOn: () => void openTitleToWatch(navigation, wanted, service),
  };
}
