import { useState } from 'react';
import { currentClientId, storedUserInfo } from '@/account/currentUser';
import { isLive } from '@/account/plans/isLive';
import { reloadForPlans } from '@/account/plans/planChange';
import { plansIfKnown } from '@/account/plans/subscriptionService';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { bodyOfAnyAnswer, plainRequest } from '@/api/plainRequest';
import type { SubscriptionPlan } from '@/constants/records';
import { flag, record, text } from '@/constants/shapes';
import { config } from '@/platform/config';
import { platformName } from '@/platform/platformName';
import { setPremiumUser } from '@/store/actions/user';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { showErrorMessage, showInfoMessage, TRY_AGAIN } from '@/utils/flashMessages';
import { useClosedByLinks } from '@/utils/linkArrival';
import { randomId } from '@/utils/randomId';
import { dummyUserData, userSubscriptionInfo } from './guestAccount';

const geoPurchaseCheck = record({ planPurchaseAllowed: flag, message: text });
const geoAnswer = record({ ...geoPurchaseCheck.fields, data: geoPurchaseCheck });

/** Whether plans are sold where the phone is. A refusal carries its reason outside of `data`. */
async function purchaseCheck() {
  const url = `${config.SUBSCRIPTION_API_URL}/api/v2.1/web/plansubscribe/geoLocationCheck?randomId=${randomId()}`;
  try {
    const body = geoAnswer(
      await bodyOfAnyAnswer(plainRequest.get(url, { headers: { Platform: platformName() } })),
    );
    return body?.data ?? body;
  } catch {
    return undefined;
  }
}

function tellAlreadySubscribed(): void {
  showInfoMessage('You are already Subscribed with this number.');
  reloadForPlans();
}

const hasNumber = () => !!storedUserInfo().userNumber;

/** Where the price of a plan leads: to the payment, or first to what is not known of the buyer. */
export function usePurchaseStart(plan: SubscriptionPlan, setIsBusy: (isBusy: boolean) => void) {
  const navigation = useAppNavigation();
  const { movieOrShowData, movieORShowSeoURL, navigateBackToDetails } =
    usePageParams<'SubscriptionPlanDetail'>();
  const [isLinking, setIsLinking] = useState(false);
  const [isMakingGuest, setIsMakingGuest] = useState(false);
  useClosedByLinks(() => setIsLinking(false));

  const road = { plansData: plan, movieOrShowData, movieORShowSeoURL, navigateBackToDetails };
  const payment = { ...road, source: 'PlanDetails' };
  /** The store's sheet must not come up over another page. */
  const hasLeft = () => !navigation.isFocused();
  const askWhoBuys = () => navigation.navigate('PersonalDetails', road);

  async function buyInAppStore() {
    const check = await purchaseCheck();
    if (hasLeft()) return;
    if (!check?.planPurchaseAllowed) return showErrorMessage(check?.message || TRY_AGAIN);
    const isKnown = !!currentClientId();
    if (plan.free_plan) return isKnown ? undefined : askWhoBuys();
    if (!isKnown) return setIsLinking(true);
    if (!hasNumber()) return askWhoBuys();

    const plans = await plansIfKnown();
    if (hasLeft()) return;
    if (!plans) return showErrorMessage(TRY_AGAIN);
    const [owned] = plans;
    const paysNothing = store.getState().plansReducer.mySubscriptionPlans[0]?.price === 0;
    if (!isLive(owned) || paysNothing) return navigation.replace('InApp', { ...payment, isDummy: false });
    tellAlreadySubscribed();
    store.dispatch(setPremiumUser({ isPremiumUser: true }));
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
    if (platformName() === 'ios') void waitFor(buyInAppStore);
    else if (hasNumber()) navigation.navigate('PurchaseRazorPay', payment);
    else askWhoBuys();
  };

  const linkToAccount = async () => {
    setIsLinking(false);
    if (!hasNumber()) return askWhoBuys();
    const isSubscribed = await userSubscriptionInfo(getUserData(store.getState()).userId ?? '');
    if (hasLeft()) return;
    // The App Store would sell the same plan twice.
    if (isSubscribed === undefined) showErrorMessage(TRY_AGAIN);
    else if (isSubscribed) tellAlreadySubscribed();
    else navigation.navigate('InApp', payment);
  };

  const buyAsGuest = async () => {
    if (isMakingGuest) return;
    setIsMakingGuest(true);
    const guest = await dummyUserData();
    setIsMakingGuest(false);
    setIsLinking(false);
    if (hasLeft()) return;
    if (guest === 'Error') showErrorMessage('Something went wrong.! Please Try Again');
    else navigation.navigate('InApp', { ...payment, dummydata: guest, isDummy: true });
  };

  return {
    pressPrice,
    linkModal: {
      isVisible: isLinking,
      isLoader: isMakingGuest,
      onContinuePress: () => void waitFor(linkToAccount),
      onSkipPress: () => void buyAsGuest(),
    },
  };
}
