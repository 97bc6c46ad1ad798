import { refreshAdsStatus } from '@/account/adsStatus';
import { authStorage } from '@/api/authStorage';
import { HttpError } from '@/api/plainRequest';
import { ssoApi, type SsoResponse, type SsoResult } from '@/api/signOnClient';
import { LOGIN_TYPE } from '@/constants/loginTypes';
import { appleSignIn, type AppleProfile } from '@/platform/signIn/appleSignIn';
import { facebookLogin } from '@/platform/signIn/facebookLogin';
import { googleSignIn } from '@/platform/signIn/googleSignIn';
import { setSyncSubscriptionScreen } from '@/store/actions/user';
import { store } from '@/store/store';
import type { LoginRecord } from '@/store/types';
import {
  introduceToMarketing,
  keepOnboarded,
  markSignedIn,
  openSession,
  rememberClientId,
  showUser,
  signedInUser,
  trackFailedSignIn,
  trackSignIn,
  type SignedInUser,
} from '../kit/signInSteps';
import { Refusal } from '../kit/refusal';

const { REFERRER, SOURCE_TYPE } = authStorage;

type Method = 'google' | 'facebook' | 'apple';

/** Ends the sign-in with a message for the person and, if it shall be counted, a reason for us. */
function fail(method: Method, message: string, reason?: string): never {
  if (reason !== undefined) trackFailedSignIn(method, reason);
  throw new Refusal(message);
}

const CANCELLED = 'Login is cancelled.';
const NOT_SAVED = 'Failed to save profile data';
const NOT_AUTHENTICATED = 'Error occured while authenticating. Please try again.';

/** The user of a saved profile. */
function savedUser({ data: answer }: SsoResult, method: Method): SignedInUser {
  if (!answer?.data.success || !answer.data.data?.clientId)
    fail(method, NOT_SAVED, method === 'apple' ? undefined : NOT_SAVED);
  return signedInUser(answer);
}

async function startSession(user: SignedInUser): Promise<void> {
  void refreshAdsStatus(user.clientId);
  if (!(await openSession(user))) await keepOnboarded(false);
}

function welcome(login: LoginRecord & { userId: string }, method: Method): string {
  showUser(login);
  rememberClientId(login.userId);
  introduceToMarketing(login);
  store.dispatch(setSyncSubscriptionScreen(true));
  markSignedIn(login);
  trackSignIn(method);
  return login.userId;
}

// Each function answers the client id of the person who has signed in, and otherwise rejects with a `Refusal`.

export async function signInWithGoogle(): Promise<string> {
  const account = await googleSignIn.signIn();
  if (account.status !== 'signedIn') return fail('google', CANCELLED, account.error);

  const { id: userId, email, photo } = account.profile;
  const name = account.profile.name ?? undefined;
  const profile = { referrer: REFERRER, source: SOURCE_TYPE.GMAIL, email, name, userId };
  const user = savedUser(await ssoApi.saveLoginData(profile), 'google');
  void startSession(user);
  const login = {
    loginType: LOGIN_TYPE.GOOGLE,
    name,
    email,
    profile_url: photo ?? '',
    userId: user.clientId,
  };
  return welcome(login, 'google');
}

export async function signInWithFacebook(): Promise<string> {
  const account = await facebookLogin.signIn();
  switch (account.status) {
    case 'cancelled':
      return fail('facebook', CANCELLED, 'Login is cancelled');
    case 'failed':
      return fail('facebook', `Login fail with error: ${account.error}`, account.error);
    case 'noProfile':
      return fail('facebook', 'Failed to fetch profile data from Facebook');
  }

  const { id: userId, email, name, picture } = account.profile;
  const profile = { referrer: REFERRER, source: SOURCE_TYPE.FACEBOOK, email, name, userId };
  const user = savedUser(await ssoApi.saveLoginData(profile), 'facebook');
  void startSession(user);
  const profile_url = picture?.data?.url ?? '';
  const login = { loginType: LOGIN_TYPE.FACEBOOK, name, email, profile_url, userId: user.clientId };
  return welcome(login, 'facebook');
}

/** Apple tells the name only the first time, and only as far as the person allows it. */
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
  const saved = savedUser(await ssoApi.saveLoginData(profile), 'apple');
  void startSession(saved);
  return { clientId: saved.clientId, name, email: email ?? undefined };
}

/** The service refuses to answer for Apple users whom it does not know. */
const saysUnknown = (error: object | null) =>
  error instanceof HttpError && (error.response?.data as SsoResponse | undefined)?.success === false;

export async function signInWithApple(): Promise<string> {
  const account = await appleSignIn.signIn();
  if (account.status !== 'signedIn') return fail('apple', CANCELLED, account.error);

  const known = await ssoApi.authenticateAppleId(account.profile.user);
  const isKnown = known.data?.data.success && known.data.data.data?.clientId;
  if (!isKnown && !saysUnknown(known.error)) return fail('apple', NOT_AUTHENTICATED, NOT_AUTHENTICATED);
  const user = isKnown ? savedUser(known, 'apple') : await saveAppleUser(account.profile);
  const { clientId: userId, name, email } = user;
  return welcome({ loginType: LOGIN_TYPE.APPLE, name, email, profile_url: '', userId }, 'apple');
}
