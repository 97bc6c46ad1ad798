import { storedUserInfo } from '@/account/currentUser';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { authStorage } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { corvidApi } from '@/api/corvidApi';
import { appAuthorization, REQUEST_TIMEOUT } from '@/api/httpClients';
import { plainRequest } from '@/api/plainRequest';
import { ssoApi, type SsoAnswer, type SsoResult } from '@/api/signOnClient';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { showSuccessMessage } from '@/utils/flashMessages';
import { hasBoughtAsGuest, joiningBody } from '../kit/guestPurchase';
import { ssoNumber } from '../kit/phoneNumbers';
import { markSignedIn, ownLogin, rememberClientId, showUser, signedInUser } from '../kit/signInSteps';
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

// Each road proves the code with a request of its own, and goes on from there. One that fails rejects with a `Refusal`.

const ALREADY_REGISTERED = 'This mobile number is already registered with us.';

/**
 * Buyers are followed closely: both services hear whether the code was right, AppsFlyer by the name of the event. Only
 * for guests who have bought already it has one name for both.
 */
function trackCode(result: SsoResult, hasBoughtAsGuest = false): void {
  const eventAction = result.data?.data.success ? 'success' : 'failure';
  analyticsTracker.track('subscription_otp_provided', { eventAction, eventLabel: '', eventValue: '' });
  const outcome = hasBoughtAsGuest ? '' : `_${eventAction}`;
  analyticsTracker.trackAppsFlyerEvents(`subscription_otp_provided${outcome}`, { eventAction });
}

/** The service refuses to register a number twice, and tells whose it is. That user is signed in. */
async function alreadyRegistered({ data: answer }: SsoResult): Promise<SsoAnswer | undefined> {
  if (answer?.data.message?.text !== ALREADY_REGISTERED || !answer.data.data?.clientId) return undefined;
  const { authorization } = answer.headers;
  if (authorization) await authStorage.setAuthData(answer.data.data, authorization);
  return answer;
}

/** Signs the user in on this phone, as far as a right code goes. */
function welcomeUser(answer: SsoAnswer, fullName?: string): void {
  const user = signedInUser(answer);
  const { cellNumber = '' } = user;
  const number = cellNumber.length === 10 ? ssoNumber(cellNumber) : '';
  const login = ownLogin({ ...user, name: fullName || user.name }, number);
  rememberClientId(user.clientId);
  markSignedIn(login);
  showUser({ ...login, profile_url: storedUserInfo().userImage ?? '' });
}

async function verifyRegistrationCode(road: CodeRoad, otp: string): Promise<void> {
  const verify = road.isMobile
    ? ssoApi.mobileRegistrationOtpVerification
    : ssoApi.emailRegistrationOtpVerification;
  const result = await verify(registrationBody(road, otp));
  if (road.isMobile && isBuying(road)) trackCode(result);
  if (wantsFreePack(road)) return activateFreePack(road, agreed(result));

  const known = await alreadyRegistered(result);
  if (known) return completeCodeSignIn(road, known);
  const answer = agreed(result);
  welcomeUser(answer);
  if (road.isSubscriptionFlow) return completeCodeSignIn(road, answer);
  if (road.isInFront()) road.navigation.navigate('CreatePassword', { source: road.flow });
}

async function verifyForgotPasswordCode(road: CodeRoad, otp: string): Promise<void> {
  const verify = road.isMobile ? ssoApi.mobileForgotPasswordVerifyOtp : ssoApi.emailForgotPasswordVerifyOtp;
  agreed(await verify({ ...addressOf(road), otp }));
  if (road.isInFront())
    road.navigation.navigate('ResetPassword', { source: road.flow, isMobile: road.isMobile });
}

async function signInWithCode(road: CodeRoad, otp: string): Promise<void> {
  const body = signInBody(road, otp);
  const isJoining = hasBoughtAsGuest();
  const result = isJoining
    ? await corvidApi.mobileLoginViaOtpDummy({ ...joiningBody(road.emailOrPhone ?? ''), otp })
    : await ssoApi.mobileLoginViaOtp(body);
  if (road.navigatedFrom !== 'EnterNoPage') trackCode(result, isJoining);

  const answer = agreed(result);
  if (wantsFreePack(road) && !isJoining) return activateFreePack(road, answer);
  welcomeUser(answer, body.full_name);
  return completeCodeSignIn(road, answer);
}

/** Proves who the user is, and signs out the device that they have chosen. */
async function signOutOtherDevice(road: CodeRoad, otp: string): Promise<void> {
  agreed(await ssoApi.mobileLoginViaOtp(deviceSignOutBody(road, otp)));
  const { token, user_id, device_unique_id } = road.userData ?? {};
  const answer = await plainRequest.post<{ message?: unknown }>(
    constUrls.logOut,
    { token, client_id: user_id, device_id: device_unique_id, other_device: true },
    {
      headers: {
        'Content-Type': 'application/json',
        client_id: getUserData(store.getState()).userId ?? '',
        Authorization: appAuthorization,
        auth: await authStorage.getAuthToken(),
      },
      timeout: REQUEST_TIMEOUT,
    },
  );
  if (typeof answer.data.message === 'string') showSuccessMessage(answer.data.message);
  if (road.isInFront()) road.navigation.navigate('ManageDevices');
}

/** What each road does with a code. Deleting the account also ends the session, which is up to the form. */
export const VERIFY = {
  signIn: signInWithCode,
  signOutOtherDevice,
  register: verifyRegistrationCode,
  forgotPassword: verifyForgotPasswordCode,
} satisfies Record<string, (road: CodeRoad, otp: string) => Promise<void>>;
