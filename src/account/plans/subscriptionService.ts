import { useMemo } from 'react';
import { getUserType } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { noteAsker } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { bodyInShape, plainRequest, refusalStatus, type HttpResponse } from '@/api/plainRequest';
import { FREE_PACK } from '@/constants/planCodes';
import { userSubscription, type UserSubscription } from '@/constants/records';
import { listOf, record, type ValueOf } from '@/constants/shapes';
import { actionDispatch } from '@/context-store/contextStore';
import { platformName } from '@/platform/platformName';
import { currentPlanExpired } from '@/store/actions/titles';
import { setMySubscriptionPlans, setPremiumUser } from '@/store/actions/user';
import { store } from '@/store/store';
import { getFormattedDateToDisplay } from '@/utils/dates';
import { deleteAccountFromOtp, feedbackInfo, productInfo, verifyDeleteAccountOtp } from '../accountDeletion';
import { accountHeaders } from '../accountHeaders';
import { currentClientId, isSignedIn } from '../currentUser';
import { showIfSignInExpired } from '../loginRequired';
import { useLogout } from '../useLogout';
import { isLive } from './isLive';

const userPlans = record({ plans: listOf(userSubscription) });
type UserPlans = ValueOf<typeof userPlans>;

async function askForPlans(
  clientId: string,
  more?: Record<string, string>,
): Promise<HttpResponse<UserPlans>> {
  const isStillHere = noteAsker();
  // A guest who buys in the App Store gets an account without any sign-in.
  const account = currentClientId();
  const headers = { ...(await accountHeaders(clientId)), ...more };
  const ask = () => plainRequest.get(constUrls.getusersubscription, { headers });
  const answer = await ask().catch((error: unknown) => {
    // With this status the server also refuses an expired sign-in, and that refusal would come again.
    if (refusalStatus(error) === 500) return ask();
    throw error;
  });
  if (!isStillHere() || account !== currentClientId())
    throw new Error('Whoever asked for the plans has gone');
  return { ...answer, data: bodyInShape(userPlans, answer) };
}

/** The user's plans, the current one first. Rejects when they cannot be had, or are somebody else's by then. */
export const getUserPlans = () => askForPlans(currentClientId(), { platform: platformName() });

/** The same, but nothing when they cannot be had. */
export const plansIfKnown = (): Promise<UserSubscription[] | undefined> =>
  getUserPlans().then(
    ({ data }) => data.plans ?? [],
    () => undefined,
  );

/** The plans of a user who is just signing in. */
export const userPlanInfo = (clientId: string) => askForPlans(clientId);

export const getUserSubscription = async () => store.getState().userProfileReducer.userInfo.isPremiumUser;

/** Which pages carry ads, as JSON text; "" before the server has told. */
export const getAdsStatus = async () => store.getState().adsReducer.newAdsStatus;

const day = (date?: string) => getFormattedDateToDisplay(date, 'DD MMM YYYY') ?? ' ';

/** What the measuring services know about a plan. */
const planProperties = (plan: UserSubscription) => ({
  userPlanSubscribed: plan.name ?? ' ',
  userSubscriptionAmount: String(plan.price ?? ' '),
  userSubscriptionSttDate: day(plan.purchase_date),
  userSubscriptionEndDate: day(plan.expiry),
});
const NO_PLAN = {
  userPlanSubscribed: ' ',
  userSubscriptionAmount: ' ',
  userSubscriptionSttDate: ' ',
  userSubscriptionEndDate: ' ',
};

/** Brings the app in line with the user's plans. The first one decides. */
export function takeOverPlans(plans: UserSubscription[] = []): void {
  const [plan] = plans;
  const isSubscribed = isLive(plan);
  if (plan) store.dispatch(currentPlanExpired(!isSubscribed));
  store.dispatch(setPremiumUser({ isPremiumUser: isSubscribed }));
  store.dispatch(setMySubscriptionPlans(isSubscribed ? plans : []));
  actionDispatch('SHOWHIDEHOMESCREENCTA', isSubscribed);

  const status = isSubscribed ? 'subscribed' : plan ? 'expired' : 'non-subscribed';
  const isFreePack = isSubscribed && plan.plan_code === FREE_PACK;
  analyticsTracker.setAnalyticsUserProperties({
    userType: getUserType(isSignedIn()),
    userSubscriptionStatus: status,
    ...(plan ? planProperties(plan) : NO_PLAN),
    ...(isFreePack && { userPlanSubscribed: 'Free Trial Plan', userSubscriptionAmount: '0' }),
  });
}

async function checkPlans(endSession: () => void): Promise<void> {
  try {
    const { data } = await askForPlans(currentClientId());
    takeOverPlans(data.plans);
  } catch (error) {
    await showIfSignInExpired(error, endSession);
  }
}

/**
 * The user's plans and account in one piece, as agreed. No screen needs it so: all but `checkingUserPlans` can be
 * imported one by one.
 */
export function useSubscriptionService() {
  const [endSession] = useLogout();
  return useMemo(
    () => ({
      /** Reads the plans anew. It returns at once; the stores change when the answer arrives. */
      checkingUserPlans: async () => void checkPlans(endSession),
      getUserPlans,
      userPlanInfo,
      getUserSubscription,
      getAdsStatus,
      productInfo,
      feedbackInfo,
      deleteAccountFromOtp,
      verifyDeleteAccountOtp,
    }),
    [endSession],
  );
}
