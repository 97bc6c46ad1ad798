import { useMemo } from 'react';
import { getUserType } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { authStorage } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { appAuthorization, REQUEST_TIMEOUT } from '@/api/httpClients';
import { bodyInShape, plainRequest, type HttpResponse } from '@/api/plainRequest';
import { FREE_PACK } from '@/constants/planCodes';
import { userSubscription, type UserSubscription } from '@/constants/records';
import { listOf, record, type ValueOf } from '@/constants/shapes';
import { actionDispatch } from '@/context-store/contextStore';
import { platformName } from '@/platform/platformName';
import { currentPlanExpired } from '@/store/actions/titles';
import { setMySubscriptionPlans, setPremiumUser } from '@/store/actions/user';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { clientIdText } from '@/utils/clientId';
import { getFormattedDateToDisplay } from '@/utils/dates';
import { currentClientId, storedUserInfo } from '../currentUser';
import { isSignInExpired, showLoginRequired } from '../loginRequired';
import { useLogout } from '../useLogout';

const userPlans = record({ plans: listOf(userSubscription) });
export type UserPlans = ValueOf<typeof userPlans>;

export async function accountHeaders(clientId = currentClientId()): Promise<Record<string, string>> {
  return {
    'Content-Type': 'application/json',
    client_id: clientIdText(clientId),
    auth: await authStorage.getAuthToken(),
    Authorization: appAuthorization,
  };
}

async function askForPlans(headers: Record<string, string>): Promise<HttpResponse<UserPlans>> {
  const answer = await plainRequest.get(constUrls.getusersubscription, {
    headers,
    timeout: REQUEST_TIMEOUT,
  });
  return { ...answer, data: bodyInShape(userPlans, answer) };
}

/** The user's plans, the current one first. Rejects when they cannot be had. */
export const getUserPlans = async () =>
  askForPlans({ ...(await accountHeaders()), platform: platformName() });

/** The plans of a user who is just signing in. */
export const userPlanInfo = async (clientId: string) => askForPlans(await accountHeaders(clientId));

export const getUserSubscription = async () => store.getState().userProfileReducer.userInfo.isPremiumUser;

/** Which pages carry ads, as JSON text; "" before the server has told. */
export const getAdsStatus = async () => store.getState().adsReducer.newAdsStatus;

/** What ends with the account. */
export const productInfo = async () =>
  plainRequest.get<Record<string, unknown>>(constUrls.productInfo, {
    headers: await accountHeaders(),
    timeout: REQUEST_TIMEOUT,
  });

/** The reasons offered for leaving. */
export const feedbackInfo = async () =>
  plainRequest.get<Record<string, unknown>>(constUrls.feedbackInfo, {
    headers: await accountHeaders(),
    params: { type: 'DELETE_ACCOUNT' },
    timeout: REQUEST_TIMEOUT,
  });

/** Has the code sent that confirms the deletion of the account. */
export async function deleteAccountFromOtp() {
  const user = storedUserInfo();
  const body = {
    mobile: user.userNumber,
    email: user.userEmail,
    otpFor: 'DELETE_ACCOUNT',
    referrer: authStorage.REFERRER,
  };
  return plainRequest.post<Record<string, unknown>>(constUrls.deleteAccountOtp, body, {
    headers: await accountHeaders(),
    timeout: REQUEST_TIMEOUT,
    anyBody: true,
  });
}

/** Deletes the account when the code is right. */
export const verifyDeleteAccountOtp = async (otp: string, feedback: unknown) =>
  plainRequest.post<Record<string, unknown>>(
    constUrls.verifyDeleteFromOtp,
    { otp, feedback },
    { headers: await accountHeaders(), timeout: REQUEST_TIMEOUT, anyBody: true },
  );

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
  const isSubscribed = !!plan && plan.status !== 'cancelled';
  if (plan) store.dispatch(currentPlanExpired(!isSubscribed));
  store.dispatch(setPremiumUser({ isPremiumUser: isSubscribed }));
  store.dispatch(setMySubscriptionPlans(isSubscribed ? plans : []));
  actionDispatch('SHOWHIDEHOMESCREENCTA', isSubscribed);

  const status = isSubscribed ? 'subscribed' : plan ? 'expired' : 'non-subscribed';
  const isFreePack = isSubscribed && plan.plan_code === FREE_PACK;
  analyticsTracker.setAnalyticsUserProperties({
    userType: getUserType(getUserData(store.getState()).isLogin),
    userSubscriptionStatus: status,
    ...(plan ? planProperties(plan) : NO_PLAN),
    ...(isFreePack && { userPlanSubscribed: 'Free Trial Plan', userSubscriptionAmount: '0' }),
  });
}

async function checkPlans(endSession: () => void): Promise<void> {
  try {
    const { data } = await askForPlans(await accountHeaders());
    takeOverPlans(data.plans);
  } catch (error) {
    if (isSignInExpired(error)) showLoginRequired(endSession);
  }
}

/** The user's plans and account. All but `checkingUserPlans` can also be imported one by one. */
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
