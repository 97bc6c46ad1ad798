import { getAccountHeaders } from '@/account/accountHeaders';
import { completeSignIn } from '@/account/completeSignIn';
import { reportSignInWithRetry } from '@/account/signInReport';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { authStorage } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { corvidApi } from '@/api/corvidApi';
import { AMBIGUOUS_REFUSAL } from '@/api/effectiveStatus';
import { isNotFound, httpRequest, getErrorStatus } from '@/api/httpRequest';
import { ssoApi, type SsoHttpResponse, type SsoResult } from '@/api/signOnClient';
import { isRecord } from '@/constants/shapes';
import { showInfoMessage, showSuccessMessage } from '@/utils/flashMessages';
import { findGuestIdToMerge, createMergeRequestBody } from '../shared/guestMerge';
import { createLoginRecord, getUserFromResponse } from '../shared/signInSteps';
import { requireSuccess } from '../shared/accountError';
import {
  getRecipientIdentity,
  createDeviceSignOutBody,
  isBuying,
  createRegistrationBody,
  createSignInBody,
  wantsFreePack,
  type CodeContext,
} from './codeContext';
import { activateFreePack } from './activateFreePack';
import { completeCodeSignIn } from './completeCodeSignIn';

/**
 * What happens after a correct code. A code works only once, so if this step fails and the user submits the same code
 * again, the form only repeats the step. Some steps replace the form with the next page, so that users don't go back to
 * a used code.
 */
export type NextStep = () => Promise<void>;

const ALREADY_REGISTERED_MESSAGE = 'This mobile number is already registered with us.';

/**
 * Reports whether a code was accepted. AppsFlyer gets the outcome in the event's name, except when a guest account is
 * merged. The other analytics services don't get the event if the code is for WhatsApp alerts.
 */
function reportCodeResult(result: SsoResult, { navigatedFrom }: CodeContext, isMerging = false): void {
  const eventAction = result.data?.data.success ? 'success' : 'failure';
  if (navigatedFrom !== 'EnterNoPage')
    analyticsTracker.track('subscription_otp_provided', { eventAction, eventLabel: '', eventValue: '' });
  const outcome = isMerging ? '' : `_${eventAction}`;
  analyticsTracker.trackAppsFlyerEvents(`subscription_otp_provided${outcome}`, { eventAction });
}

const isAlreadyRegistered = (response?: SsoHttpResponse) =>
  response?.data.message?.text === ALREADY_REGISTERED_MESSAGE;

/** If the server has sent the number's existing account, saves the sign-in and returns the response. */
async function saveSignInIfRegistered({ data: response }: SsoResult): Promise<SsoHttpResponse | undefined> {
  if (!isAlreadyRegistered(response) || !response?.data.data?.clientId) return undefined;
  await authStorage.setAuthData(response.data.data, response.headers.authorization);
  return response;
}

/**
 * Lets users sign in if their number already has an account, but the server sent no token for it. This can happen if
 * the response to an earlier registration was lost.
 */
async function redirectToSignIn({ navigation, ...context }: CodeContext): Promise<void> {
  navigation.whenVisible(() => {
    showInfoMessage(ALREADY_REGISTERED_MESSAGE);
    // On the previous page, users enter their number again, and get the right kind of code.
    if (context.isSubscriptionFlow) return navigation.goBack();
    navigation.replace('SSOSignIn', { emailOrNumber: context.emailOrPhone, source: context.source });
  });
}

async function verifyRegistrationCode(context: CodeContext, otp: string): Promise<NextStep> {
  const verify = context.isMobile
    ? ssoApi.mobileRegistrationOtpVerification
    : ssoApi.emailRegistrationOtpVerification;
  const result = await verify(createRegistrationBody(context, otp));
  if (context.isMobile && (isBuying(context) || context.navigatedFrom === 'EnterNoPage'))
    reportCodeResult(result, context);
  if (isAlreadyRegistered(result.data) && !result.data?.headers.authorization)
    return () => redirectToSignIn(context);
  if (wantsFreePack(context)) {
    const newUser = getUserFromResponse(requireSuccess(result));
    return () => activateFreePack(context, newUser);
  }

  const accountResponse = await saveSignInIfRegistered(result);
  const user = getUserFromResponse(accountResponse ?? requireSuccess(result));
  if (accountResponse || context.isSubscriptionFlow)
    return () => completeCodeSignIn({ ...context, registered: !!accountResponse }, user);
  return async () => {
    // Users are signed in even if they don't create a password.
    completeSignIn(createLoginRecord(user));
    void reportSignInWithRetry(user);
    context.navigation.whenVisible(() =>
      context.navigation.replace('CreatePassword', { source: context.flow }),
    );
  };
}

async function verifyForgotPasswordCode(context: CodeContext, otp: string): Promise<NextStep> {
  const verify = context.isMobile
    ? ssoApi.mobileForgotPasswordVerifyOtp
    : ssoApi.emailForgotPasswordVerifyOtp;
  requireSuccess(await verify({ ...getRecipientIdentity(context), otp }));
  return async () => {
    const params = { source: context.flow, isMobile: context.isMobile };
    context.navigation.whenVisible(() => context.navigation.replace('ResetPassword', params));
  };
}

async function signInWithCode(context: CodeContext, otp: string): Promise<NextStep> {
  const guestId = await findGuestIdToMerge();
  const isMerging = !!guestId;
  const result = guestId
    ? await corvidApi.mobileLoginViaOtpDummy({
        ...createMergeRequestBody(context.emailOrPhone ?? '', guestId),
        otp,
      })
    : await ssoApi.mobileLoginViaOtp(createSignInBody(context, otp));
  reportCodeResult(result, context, isMerging);

  const user = getUserFromResponse(requireSuccess(result));
  // Users whose guest account is merged don't get the free pack.
  if (wantsFreePack(context) && !isMerging) return () => activateFreePack(context, user);
  return () => completeCodeSignIn(context, user);
}

async function verifyDeviceSignOutCode(context: CodeContext, otp: string): Promise<NextStep> {
  requireSuccess(await ssoApi.mobileLoginViaOtp(createDeviceSignOutBody(context, otp)));
  return () => signOutOtherDevice(context);
}

/** Signs out the device that the user selected, which is in `userData`, and returns to the list of devices. */
async function signOutOtherDevice(context: CodeContext): Promise<void> {
  const { token, user_id, device_unique_id } = context.userData ?? {};
  const request = httpRequest.post<unknown>(
    constUrls.logOut,
    { token, client_id: user_id, device_id: device_unique_id, other_device: true },
    { headers: await getAccountHeaders(), isContentOptional: true },
  );
  // If the server can't find the device, it is already signed out. An `AMBIGUOUS_REFUSAL` may also be a server failure.
  const response = await request.catch((error: unknown) => {
    if (!isNotFound(error) || getErrorStatus(error) === AMBIGUOUS_REFUSAL) throw error;
  });
  const message = isRecord(response?.data) && response.data.message;
  context.navigation.whenVisible(() => {
    if (typeof message === 'string') showSuccessMessage(message);
    context.navigation.navigate('ManageDevices');
  });
}

/**
 * Functions that verify a code and return the next step, keyed by the code's purpose. The one for deleting an account
 * is in `useCodeForm`, because it needs a hook to end the session.
 */
export const CODE_VERIFIERS = {
  signIn: signInWithCode,
  signOutOtherDevice: verifyDeviceSignOutCode,
  register: verifyRegistrationCode,
  forgotPassword: verifyForgotPasswordCode,
} satisfies Record<string, (context: CodeContext, otp: string) => Promise<NextStep>>;
