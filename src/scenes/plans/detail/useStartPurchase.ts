import { useEffect, useEffectEvent, useState } from 'react';
import { getCurrentClientId, isSignedIn } from '@/account/currentUser';
import { isFreePack } from '@/account/plans/isFreePack';
import { tryFetchPlans, applyPlansAndReloadContent } from '@/account/plans/userPlans';
import { findActivePlan, canStartNow } from '@/account/plans/planCoverage';
import { checkIfPlanStayedOnGuestAccount } from '@/account/purchase/pendingPayments';
import { findSameRenewingPlan } from '@/account/purchase/planSwitch';
import { usePurchase } from '@/account/purchase/purchase';
import { switchToGuestAccount } from '@/account/purchase/checkouts';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { createSameUserCheck } from '@/api/authStorage';
import { hasPlanForTitle, openTitleToWatch } from '@/components/plan/openTitleToWatch';
import type { SubscriptionPlan, UserSubscription } from '@/constants/records';
import { contextStore } from '@/context-store/contextStore';
import { platformName } from '@/platform/platformName';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { fallbackTo } from '@/utils/caughtErrors';
import { showErrorMessage, showInfoMessage, TRY_AGAIN } from '@/utils/flashMessages';
import { useCloseOnIncomingLink } from '@/utils/incomingLink';
import { useRunUnlessBusy } from '@/utils/useRunUnlessBusy';
import { fetchGeoBlockMessage } from '../regionCheck';
import { dummyUserData } from './guestAccount';

/** If a payment is only confirmed after the user returns to this page, opens the title that they want to watch. */
function useOpenTitleAfterLatePayment({ plan_code }: SubscriptionPlan): void {
  const navigation = useAppNavigation();
  const params = usePageParams<'SubscriptionPlanDetail'>();
  const [serviceId] = useState(() => contextStore.getState().currentProviderId);
  const purchase = usePurchase();
  const [initialPurchase] = useState(purchase);
  const openTitle = useEffectEvent(() => {
    if (purchase === initialPurchase || purchase.step !== 'bought' || purchase.payment.planCode !== plan_code)
      return;
    if (params.movieOrShowData && navigation.isFocused()) openTitleToWatch(navigation, params, serviceId);
  });
  useEffect(() => openTitle(), [purchase]);
}

/** Handles a tap on the plan's price. Guests first enter their details or, on an iPhone, may skip that. */
export function useStartPurchase(plan: SubscriptionPlan, setIsBusy: (isBusy: boolean) => void) {
  const navigation = useAppNavigation();
  const { movieOrShowData, movieORShowSeoURL, navigateBackToDetails } =
    usePageParams<'SubscriptionPlanDetail'>();
  const [isGuestModalOpen, setIsGuestModalOpen] = useState(false);
  const [isLoadingGuestAccount, setIsLoadingGuestAccount] = useState(false);
  const runUnlessBusy = useRunUnlessBusy();
  useOpenTitleAfterLatePayment(plan);
  useCloseOnIncomingLink(() => setIsGuestModalOpen(false));

  const planAndTitle = { plansData: plan, movieOrShowData, movieORShowSeoURL, navigateBackToDetails };
  const purchaseParams = { ...planAndTitle, source: 'PlanDetails' };
  /** Call this after a request. If a link has opened another page over this one, it waits until the user is back. */
  const waitUntilVisible = () => new Promise<void>(navigation.whenVisible);
  // Don't use `navigate`: a link may have opened this plan while the user was buying another one. Returning to the
  // `PersonalDetails` page of that purchase would close this page, and drop its coupon.
  const openPersonalDetails = () => navigation.push('PersonalDetails', planAndTitle);

  /** For users who turn out to have a plan. Opens the title that they want to watch, if their plans include it. */
  function continueWithExistingPlans(plans: UserSubscription[], message: string): void {
    applyPlansAndReloadContent(plans);
    if (hasPlanForTitle(planAndTitle, plans)) openTitleToWatch(navigation, planAndTitle);
    showInfoMessage(message);
  }

  async function startAppStorePurchase() {
    const geoBlockMessage = await fetchGeoBlockMessage();
    await waitUntilVisible();
    if (geoBlockMessage) return showErrorMessage(geoBlockMessage);
    const hasAccount = !!getCurrentClientId();
    // `PlanPriceCard` claims the free pack for signed-in users. With a guest account, nothing happens.
    if (isFreePack(plan)) return hasAccount ? undefined : openPersonalDetails();
    if (!hasAccount) return setIsGuestModalOpen(true);

    const plans = await tryFetchPlans();
    await waitUntilVisible();
    if (!plans) return showErrorMessage(TRY_AGAIN);
    const activePlan = findActivePlan(plans);
    if (activePlan && !isFreePack(activePlan)) {
      // A plan that the user bought as a guest doesn't have to wait: the App Store has already started it.
      const checkIfBoughtAsGuest = () =>
        checkIfPlanStayedOnGuestAccount(getCurrentClientId(), plan.plan_code).catch(fallbackTo(false));
      const canBuyNow =
        !findSameRenewingPlan(plans, plan) && (canStartNow(plan, plans) || (await checkIfBoughtAsGuest()));
      if (canBuyNow) navigation.push('InAppPurchase', purchaseParams);
      else continueWithExistingPlans(plans, 'You are already Subscribed with this number.');
    } else if (isSignedIn()) navigation.replace('InApp', { ...purchaseParams, isDummy: false });
    else openPersonalDetails();
  }

  const runWithLoader = async (action: () => Promise<void>) => {
    setIsBusy(true);
    await action();
    setIsBusy(false);
  };

  const handlePricePress = () => {
    if (!plan.plan_code) return;
    analyticsTracker.trackAppsFlyerEvents('subscription_payment_initiated');
    analyticsTracker.track('subscription_payment_initiated', {
      eventAction: plan.name ?? '',
      eventLabel: plan.plan_code,
      eventValue: '',
    });
    if (platformName() === 'ios') void runUnlessBusy(() => runWithLoader(startAppStorePurchase));
    else if (isSignedIn()) navigation.push('PurchaseRazorPay', purchaseParams);
    else openPersonalDetails();
  };

  const continueToPersonalDetails = async () => {
    setIsGuestModalOpen(false);
    openPersonalDetails();
  };

  const startGuestPurchase = async () => {
    const isStillGuest = createSameUserCheck();
    setIsLoadingGuestAccount(true);
    const guestAccount = await dummyUserData();
    const plans = guestAccount === 'Error' ? undefined : await tryFetchPlans(guestAccount.clientId);
    setIsLoadingGuestAccount(false);
    setIsGuestModalOpen(false);
    await waitUntilVisible();
    // If the user has signed in since then, the plan belongs in their account, not in the guest account.
    if (!isStillGuest()) return;
    if (guestAccount === 'Error' || !plans)
      return showErrorMessage('Something went wrong.! Please Try Again');
    const activePlan = findActivePlan(plans);
    if (!activePlan)
      return navigation.push('InApp', { ...purchaseParams, dummydata: guestAccount, isDummy: true });
    // The guest account already has a plan, which the app hid when the user signed out. Show it again, because the App
    // Store still charges for it.
    switchToGuestAccount(guestAccount);
    continueWithExistingPlans(plans, `You already have ${activePlan.name}.`);
  };

  return {
    handlePricePress,
    guestModalProps: {
      isVisible: isGuestModalOpen,
      isLoader: isLoadingGuestAccount,
      onContinuePress: () => void runUnlessBusy(continueToPersonalDetails),
      onSkipPress: () => void runUnlessBusy(startGuestPurchase),
    },
  };
}
