import { useEffect, useEffectEvent, useState } from 'react';
import { currentClientId, isSignedIn } from '@/account/currentUser';
import { isFreePack } from '@/account/plans/isFreePack';
import { tryFetchPlans, applyPlansAndReload } from '@/account/plans/userPlans';
import { activePlan, canStartNow } from '@/account/plans/watching';
import { isLeftWithGuest } from '@/account/purchase/pendingPayments';
import { planInUse } from '@/account/purchase/planExchange';
import { usePurchase } from '@/account/purchase/purchase';
import { becomeGuest } from '@/account/purchase/checkouts';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { createSameUserCheck } from '@/api/authStorage';
import { isTitleToWatchInPlans, openTitleToWatch } from '@/components/plan/openTitleToWatch';
import type { SubscriptionPlan, UserSubscription } from '@/constants/records';
import { contextStore } from '@/context-store/contextStore';
import { platformName } from '@/platform/platformName';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { fallbackTo } from '@/utils/caughtErrors';
import { showErrorMessage, showInfoMessage, TRY_AGAIN } from '@/utils/flashMessages';
import { useCloseOnLink } from '@/utils/linkArrival';
import { useOneAtATime } from '@/utils/useOneAtATime';
import { fetchRegionRefusalMessage } from '../regionCheck';
import { dummyUserData } from './guestAccount';

/** Opens what the buyer came for if the bank confirms the payment after they have returned to the plan. */
function useOpenTitleAfterLatePayment({ plan_code }: SubscriptionPlan): void {
  const navigation = useAppNavigation();
  const visit = usePageParams<'SubscriptionPlanDetail'>();
  const [service] = useState(() => contextStore.getState().currentProviderId);
  const purchase = usePurchase(false);
  const [before] = useState(purchase);
  const leadOn = useEffectEvent(() => {
    if (purchase === before || purchase.step !== 'bought' || purchase.payment.planCode !== plan_code) return;
    if (visit.movieOrShowData && navigation.isFocused()) openTitleToWatch(navigation, visit, service);
  });
  useEffect(() => leadOn(), [purchase]);
}

/** Handles a press on the plan's price. Signed-in users buy as themselves. Only guests are asked who they are. */
export function usePurchaseStart(plan: SubscriptionPlan, setIsBusy: (isBusy: boolean) => void) {
  const navigation = useAppNavigation();
  const { movieOrShowData, movieORShowSeoURL, navigateBackToDetails } =
    usePageParams<'SubscriptionPlanDetail'>();
  const [isLinking, setIsLinking] = useState(false);
  const [isMakingGuest, setIsMakingGuest] = useState(false);
  const oneAtATime = useOneAtATime();
  useOpenTitleAfterLatePayment(plan);
  useCloseOnLink(() => setIsLinking(false));

  const road = { plansData: plan, movieOrShowData, movieORShowSeoURL, navigateBackToDetails };
  const payment = { ...road, source: 'PlanDetails' };
  /** Keeps the store's payment sheet from opening over another page. */
  const untilInFront = () => new Promise<void>(navigation.whenInFront);
  // Not `navigate`: a link may have opened this plan over the purchase of another one. Returning to that page would
  // close this one, and drop its coupon.
  const askWhoBuys = () => navigation.push('PersonalDetails', road);

  /** For users who turn out to have a plan. If it plays what they came for, they need no other. */
  function welcomeBack(plans: UserSubscription[], message: string): void {
    applyPlansAndReload(plans);
    if (isTitleToWatchInPlans(road, plans)) openTitleToWatch(navigation, road);
    showInfoMessage(message);
  }

  async function buyInAppStore() {
    const refusal = await fetchRegionRefusalMessage();
    await untilInFront();
    if (refusal) return showErrorMessage(refusal);
    const isKnown = !!currentClientId();
    if (isFreePack(plan)) return isKnown ? undefined : askWhoBuys();
    if (!isKnown) return setIsLinking(true);

    const plans = await tryFetchPlans();
    await untilInFront();
    if (!plans) return showErrorMessage(TRY_AGAIN);
    const owned = activePlan(plans);
    if (owned && !isFreePack(owned)) {
      // The user may have paid for it as a guest. Then the App Store has already started it.
      const isPaid = () => isLeftWithGuest(currentClientId(), plan.plan_code).catch(fallbackTo(false));
      if (planInUse(plans, plan) || !(canStartNow(plan, plans) || (await isPaid())))
        welcomeBack(plans, 'You are already Subscribed with this number.');
      else navigation.push('InAppPurchase', payment);
    } else if (isSignedIn()) navigation.replace('InApp', { ...payment, isDummy: false });
    else askWhoBuys();
  }

  const waitFor = async (step: () => Promise<void>) => {
    setIsBusy(true);
    await step();
    setIsBusy(false);
  };

  const pressPrice = () => {
    if (!plan.plan_code) return;
    analyticsTracker.trackAppsFlyerEvents('subscription_payment_initiated');
    analyticsTracker.track('subscription_payment_initiated', {
      eventAction: plan.name ?? '',
      eventLabel: plan.plan_code,
      eventValue: '',
    });
    if (platformName() === 'ios') void oneAtATime(() => waitFor(buyInAppStore));
    else if (isSignedIn()) navigation.push('PurchaseRazorPay', payment);
    else askWhoBuys();
  };

  const linkToAccount = async () => {
    setIsLinking(false);
    askWhoBuys();
  };

  const buyAsGuest = async () => {
    const isStillGuest = createSameUserCheck();
    setIsMakingGuest(true);
    const guest = await dummyUserData();
    const plans = guest === 'Error' ? undefined : await tryFetchPlans(guest.clientId);
    setIsMakingGuest(false);
    setIsLinking(false);
    await untilInFront();
    // Guests who have signed in meanwhile want the plan on their account.
    if (!isStillGuest()) return;
    if (guest === 'Error' || !plans) return showErrorMessage('Something went wrong.! Please Try Again');
    const owned = activePlan(plans);
    if (!owned) return navigation.push('InApp', { ...payment, dummydata: guest, isDummy: true });
    // The plan was hidden by signing out, but the App Store still charges for it.
    becomeGuest(guest);
    welcomeBack(plans, `You already have ${owned.name}.`);
  };

  return {
    pressPrice,
    linkModal: {
      isVisible: isLinking,
      isLoader: isMakingGuest,
      onContinuePress: () => void oneAtATime(linkToAccount),
      onSkipPress: () => void oneAtATime(buyAsGuest),
    },
  };
}
