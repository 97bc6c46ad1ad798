import { completeSignIn } from '@/account/completeSignIn';
import { reportSignInWithRetry } from '@/account/signInReport';
import { authStorage } from '@/api/authStorage';
import { ssoApi, type SsoResult } from '@/api/signOnClient';
import { LOGIN_TYPE } from '@/constants/loginTypes';
import { appleSignIn, type AppleProfile } from '@/platform/signIn/appleSignIn';
import { facebookSignIn } from '@/platform/signIn/facebookSignIn';
import { googleSignIn } from '@/platform/signIn/googleSignIn';
import type { LoginRecord } from '@/store/types';
import {
  getUserFromResponse,
  reportFailedSignInToAnalytics,
  reportSignInToAnalytics,
  type SignedInUser,
} from '../shared/signInSteps';
import { AccountError } from '../shared/accountError';

const { REFERRER, SOURCE_TYPE } = authStorage;

type Method = 'google' | 'facebook' | 'apple';

/** Aborts the sign-in with a message for the user. If `reason` is set, also reports the failure to analytics. */
function failSignIn(method: Method, message: string, reason?: string): never {
  if (reason !== undefined) reportFailedSignInToAnalytics(method, reason);
  throw new AccountError(message);
}

const CANCELLED_MESSAGE = 'Login is cancelled.';
const NOT_SAVED_MESSAGE = 'Failed to save profile data';
const NOT_AUTHENTICATED_MESSAGE = 'Error occured while authenticating. Please try again.';

/** Returns the user from the response. If there is none, the profile wasn't saved, so this aborts the sign-in. */
function requireUser({ data: response }: SsoResult, method: Method): SignedInUser {
  if (!response?.data.success || !response.data.data?.clientId)
    failSignIn(method, NOT_SAVED_MESSAGE, method === 'apple' ? undefined : NOT_SAVED_MESSAGE);
  return getUserFromResponse(response);
}

type SocialProfile = Pick<LoginRecord, 'loginType' | 'name' | 'email'> & { profile_url?: string };

function completeSocialSignIn(
  user: SignedInUser,
  { profile_url = '', ...profile }: SocialProfile,
  method: Method,
): void {
  completeSignIn({ ...profile, profile_url, userId: user.clientId });
  void reportSignInWithRetry(user);
  reportSignInToAnalytics(method);
}

// Each `signInWith…` function resolves when the user has signed in, and otherwise throws an `AccountError`.

export async function signInWithGoogle(): Promise<void> {
  const result = await googleSignIn.signIn();
  if (result.status !== 'signedIn') return failSignIn('google', CANCELLED_MESSAGE, result.error);

  const { id: userId, email, photo } = result.profile;
  const name = result.profile.name ?? undefined;
  const loginData = { referrer: REFERRER, source: SOURCE_TYPE.GMAIL, email, name, userId };
  const user = requireUser(await ssoApi.saveLoginData(loginData), 'google');
  completeSocialSignIn(
    user,
    { loginType: LOGIN_TYPE.GOOGLE, name, email, profile_url: photo ?? '' },
    'google',
  );
}

export async function signInWithFacebook(): Promise<void> {
  const result = await facebookSignIn.signIn();
  switch (result.status) {
    case 'cancelled':
      return failSignIn('facebook', CANCELLED_MESSAGE, 'Login is cancelled');
    case 'failed':
      return failSignIn('facebook', `Login fail with error: ${result.error}`, result.error);
    case 'noProfile':
      return failSignIn('facebook', 'Failed to fetch profile data from Facebook');
  }

  const { id: userId, email, name, picture } = result.profile;
  const loginData = { referrer: REFERRER, source: SOURCE_TYPE.FACEBOOK, email, name, userId };
  const user = requireUser(await ssoApi.saveLoginData(loginData), 'facebook');
  const profile_url = picture?.data?.url;
  completeSocialSignIn(user, { loginType: LOGIN_TYPE.FACEBOOK, name, email, profile_url }, 'facebook');
}

/** Apple sends the name only the first time, and only the parts that the user shares. */
const formatFullName = ({ givenName, familyName }: AppleProfile['fullName']) =>
  [givenName, familyName].filter(Boolean).join(' ');

async function saveAppleUser({ user: appleUserId, email, fullName: nameParts }: AppleProfile) {
  const name = formatFullName(nameParts);
  const loginData = {
    referrer: REFERRER,
    source: SOURCE_TYPE.APPLE,
    email,
    name,
    appleId: `${REFERRER}-${appleUserId}`,
  };
  const savedUser = requireUser(await ssoApi.saveLoginData(loginData), 'apple');
  return { ...savedUser, name, email: email ?? undefined };
}

export async function signInWithApple(): Promise<void> {
  const result = await appleSignIn.signIn();
  if (result.status !== 'signedIn') return failSignIn('apple', CANCELLED_MESSAGE, result.error);

  const authentication = await ssoApi.authenticateAppleId(result.profile.user);
  const hasAccount = authentication.data?.data.success && authentication.data.data.data?.clientId;
  // The server refuses Apple users who have no account yet.
  const isNewUser = authentication.data?.data.success === false;
  if (!hasAccount && !isNewUser)
    return failSignIn('apple', NOT_AUTHENTICATED_MESSAGE, NOT_AUTHENTICATED_MESSAGE);
  const user = hasAccount ? requireUser(authentication, 'apple') : await saveAppleUser(result.profile);
  completeSocialSignIn(user, { loginType: LOGIN_TYPE.APPLE, name: user.name, email: user.email }, 'apple');
}
