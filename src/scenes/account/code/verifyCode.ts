import { accountHeaders } from '@/account/accountHeaders';
import { markSignedIn } from '@/account/markSignedIn';
import { openSessionInTime } from '@/account/session';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { authStorage } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { corvidApi } from '@/api/corvidApi';
import { PLAIN_NO } from '@/api/meantStatus';
import { isNotFound, plainRequest, refusalStatus } from '@/api/plainRequest';
import { ssoApi, type SsoAnswer, type SsoResult } from '@/api/signOnClient';
import { isRecord } from '@/constants/shapes';
import { showInfoMessage, showSuccessMessage } from '@/utils/flashMessages';
import { guestToJoin, joiningBody } from '../kit/guestPurchase';
import { ownLogin, signedInUser } from '../kit/signInSteps';
import { agreed } from '../kit/refusal';
import {
  addressOf,
  deviceSignOutBody,
  isBuying,
  registrationBody,
  signInBody,
  wantsFreePack,
  type CodeRoad,
} from './codeRoad';
import { activateFreePack } from './freePack';
import { completeCodeSignIn } from './completeCodeSignIn';

/**
 * What follows a correct code. If this fails, it can be retried, although the code is used up. So the next page
 * replaces this one, unless it has a way back of its own.
 */
export type NextStep = () => Promise<void>;

// Each road verifies the code with its own request, and returns the next step.

const ALREADY_REGISTERED = 'This mobile number is already registered with us.';

/**
 * AppsFlyer gets the outcome in the event's name, except for guests who have already bought a plan. The other services
 * aren't told of guests who want alerts.
 */
function trackCode(result: SsoResult, { navigatedFrom }: CodeRoad, hasBoughtAsGuest = false): void {
  const eventAction = result.data?.data.success ? 'success' : 'failure';
  if (navigatedFrom !== 'EnterNoPage')
    analyticsTracker.track('subscription_otp_provided', { eventAction, eventLabel: '', eventValue: '' });
  const outcome = hasBoughtAsGuest ? '' : `_${eventAction}`;
  analyticsTracker.trackAppsFlyerEvents(`subscription_otp_provided${outcome}`, { eventAction });
}

const isOldNumber = (answer?: SsoAnswer) => answer?.data.message?.text === ALREADY_REGISTERED;

/** The service refuses to register a number twice. If a token comes with the refusal, the user is signed in. */
async function alreadyRegistered({ data: answer }: SsoResult): Promise<SsoAnswer | undefined> {
  if (!isOldNumber(answer) || !answer?.data.data?.clientId) return undefined;
  await authStorage.setAuthData(answer.data.data, answer.headers.authorization);
  return answer;
}

/** For numbers that already have an account, perhaps because the answer to the registration was lost. */
async function leadToSignIn({ navigation, ...road }: CodeRoad): Promise<void> {
  navigation.whenInFront(() => {
    showInfoMessage(ALREADY_REGISTERED);
    // Buyers get the right kind of code when they enter their number again.
    if (road.isSubscriptionFlow) return navigation.goBack();
    navigation.replace('SSOSignIn', { emailOrNumber: road.emailOrPhone, source: road.source });
  });
}

async function verifyRegistrationCode(road: CodeRoad, otp: string): Promise<NextStep> {
  const verify = road.isMobile
    ? ssoApi.mobileRegistrationOtpVerification
    : ssoApi.emailRegistrationOtpVerification;
  const result = await verify(registrationBody(road, otp));
  if (road.isMobile && (isBuying(road) || road.navigatedFrom === 'EnterNoPage')) trackCode(result, road);
  if (isOldNumber(result.data) && !result.data?.headers.authorization) return () => leadToSignIn(road);
  if (wantsFreePack(road)) {
    const buyer = signedInUser(agreed(result));
    return () => activateFreePack(road, buyer);
  }

  const known = await alreadyRegistered(result);
  const user = signedInUser(known ?? agreed(result));
  if (known || road.isSubscriptionFlow)
    return () => completeCodeSignIn({ ...road, registered: !!known }, user);
  return async () => {
    // Users are signed in even if they don't create a password.
    markSignedIn(ownLogin(user));
    void openSessionInTime(user);
    road.navigation.whenInFront(() => road.navigation.replace('CreatePassword', { source: road.flow }));
  };
}

async function verifyForgotPasswordCode(road: CodeRoad, otp: string): Promise<NextStep> {
  const verify = road.isMobile ? ssoApi.mobileForgotPasswordVerifyOtp : ssoApi.emailForgotPasswordVerifyOtp;
  agreed(await verify({ ...addressOf(road), otp }));
  return async () => {
    const params = { source: road.flow, isMobile: road.isMobile };
    road.navigation.whenInFront(() => road.navigation.replace('ResetPassword', params));
  };
}

async function signInWithCode(road: CodeRoad, otp: string): Promise<NextStep> {
  const body = signInBody(road, otp);
  const guestId = await guestToJoin();
  const isJoining = !!guestId;
  const result = guestId
    ? await corvidApi.mobileLoginViaOtpDummy({ ...joiningBody(road.emailOrPhone ?? '', guestId), otp })
    : await ssoApi.mobileLoginViaOtp(body);
  trackCode(result, road, isJoining);

  const user = signedInUser(agreed(result));
  if (wantsFreePack(road) && !isJoining) return () => activateFreePack(road, user);
  return () => completeCodeSignIn(road, user);
}

async function verifyDeviceCode(road: CodeRoad, otp: string): Promise<NextStep> {
  agreed(await ssoApi.mobileLoginViaOtp(deviceSignOutBody(road, otp)));
  return () => signOutOtherDevice(road);
}

/** Signs out the device that the user has chosen. */
async function signOutOtherDevice(road: CodeRoad): Promise<void> {
  const { token, user_id, device_unique_id } = road.userData ?? {};
  const request = plainRequest.post<unknown>(
    constUrls.logOut,
    { token, client_id: user_id, device_id: device_unique_id, other_device: true },
    { headers: await accountHeaders(), anyBody: true },
  );
  // If the server can't find the device, it is already signed out.
  const answer = await request.catch((error: unknown) => {
    if (!isNotFound(error) || refusalStatus(error) === PLAIN_NO) throw error;
  });
  const message = isRecord(answer?.data) && answer.data.message;
  road.navigation.whenInFront(() => {
    if (typeof message === 'string') showSuccessMessage(message);
    road.navigation.navigate('ManageDevices');
  });
}

/** Keyed by road. Deleting an account also ends the session, so `useCodeForm` does that itself. */
export const VERIFY = {
  signIn: signInWithCode,
  signOutOtherDevice: verifyDeviceCode,
  register: verifyRegistrationCode,
  forgotPassword: verifyForgotPasswordCode,
} satisfies Record<string, (road: CodeRoad, otp: string) => Promise<NextStep>>;
