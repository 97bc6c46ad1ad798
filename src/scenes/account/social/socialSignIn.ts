import { markSignedIn } from '@/account/markSignedIn';
import { openSessionWithRetry } from '@/account/session';
import { authStorage } from '@/api/authStorage';
import { ssoApi, type SsoResult } from '@/api/signOnClient';
import { LOGIN_TYPE } from '@/constants/loginTypes';
import { appleSignIn, type AppleProfile } from '@/platform/signIn/appleSignIn';
import { facebookLogin } from '@/platform/signIn/facebookLogin';
import { googleSignIn } from '@/platform/signIn/googleSignIn';
import type { LoginRecord } from '@/store/types';
import { getSignedInUser, trackFailedSignIn, trackSignIn, type SignedInUser } from '../kit/signInSteps';
import { SignInError } from '../kit/signInError';

const { REFERRER, SOURCE_TYPE } = authStorage;

type Method = 'google' | 'facebook' | 'apple';

/** Aborts the sign-in with a message for the user and, if analytics should count it, a reason. */
function failSignIn(method: Method, message: string, reason?: string): never {
  if (reason !== undefined) trackFailedSignIn(method, reason);
  throw new SignInError(message);
}

const CANCELLED = 'Login is cancelled.';
const NOT_SAVED = 'Failed to save profile data';
const NOT_AUTHENTICATED = 'Error occured while authenticating. Please try again.';

/** Returns the user of a saved profile. */
function userFromSavedProfile({ data: answer }: SsoResult, method: Method): SignedInUser {
  if (!answer?.data.success || !answer.data.data?.clientId)
    failSignIn(method, NOT_SAVED, method === 'apple' ? undefined : NOT_SAVED);
  return getSignedInUser(answer);
}

type SocialProfile = Pick<LoginRecord, 'loginType' | 'name' | 'email'> & { profile_url?: string };

function completeSocialSignIn(
  user: SignedInUser,
  { profile_url = '', ...person }: SocialProfile,
  method: Method,
): void {
  markSignedIn({ ...person, profile_url, userId: user.clientId });
  void openSessionWithRetry(user);
  trackSignIn(method);
}

// Each function resolves when the user has signed in, and otherwise rejects with a `Refusal`.

export async function signInWithGoogle(): Promise<void> {
  const account = await googleSignIn.signIn();
  if (account.status !== 'signedIn') return failSignIn('google', CANCELLED, account.error);

  const { id: userId, email, photo } = account.profile;
  const name = account.profile.name ?? undefined;
  const profile = { referrer: REFERRER, source: SOURCE_TYPE.GMAIL, email, name, userId };
  const user = userFromSavedProfile(await ssoApi.saveLoginData(profile), 'google');
  completeSocialSignIn(
    user,
    { loginType: LOGIN_TYPE.GOOGLE, name, email, profile_url: photo ?? '' },
    'google',
  );
}

export async function signInWithFacebook(): Promise<void> {
  const account = await facebookLogin.signIn();
  switch (account.status) {
    case 'cancelled':
      return failSignIn('facebook', CANCELLED, 'Login is cancelled');
    case 'failed':
      return failSignIn('facebook', `Login fail with error: ${account.error}`, account.error);
    case 'noProfile':
      return failSignIn('facebook', 'Failed to fetch profile data from Facebook');
  }

  const { id: userId, email, name, picture } = account.profile;
  const profile = { referrer: REFERRER, source: SOURCE_TYPE.FACEBOOK, email, name, userId };
  const user = userFromSavedProfile(await ssoApi.saveLoginData(profile), 'facebook');
  const profile_url = picture?.data?.url;
  completeSocialSignIn(user, { loginType: LOGIN_TYPE.FACEBOOK, name, email, profile_url }, 'facebook');
}

/** Apple sends the name only the first time, and only the parts that the user shares. */
const fullName = ({ givenName, familyName }: AppleProfile['fullName']) =>
  [givenName, familyName].filter(Boolean).join(' ');

async function saveAppleUser({ user, email, fullName: names }: AppleProfile) {
  const name = fullName(names);
  const profile = {
    referrer: REFERRER,
    source: SOURCE_TYPE.APPLE,
    email,
    name,
    appleId: `${REFERRER}-${user}`,
  };
  const saved = userFromSavedProfile(await ssoApi.saveLoginData(profile), 'apple');
  return { ...saved, name, email: email ?? undefined };
}

export async function signInWithApple(): Promise<void> {
  const account = await appleSignIn.signIn();
  if (account.status !== 'signedIn') return failSignIn('apple', CANCELLED, account.error);

  const known = await ssoApi.authenticateAppleId(account.profile.user);
  const isKnown = known.data?.data.success && known.data.data.data?.clientId;
  // For Apple users it doesn't know, the service answers with a refusal.
  const isUnknown = known.data?.data.success === false;
  if (!isKnown && !isUnknown) return failSignIn('apple', NOT_AUTHENTICATED, NOT_AUTHENTICATED);
  const user = isKnown ? userFromSavedProfile(known, 'apple') : await saveAppleUser(account.profile);
  completeSocialSignIn(user, { loginType: LOGIN_TYPE.APPLE, name: user.name, email: user.email }, 'apple');
}
