import { signedInUserId } from '@/account/currentUser';
import { isLive } from '@/account/plans/isLive';
import { reportKeptPayment } from '@/account/purchase/purchase';
import { takeTitlesAlong } from '@/account/titles/guestTitles';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import type { SsoAnswer } from '@/api/signOnClient';
import type { UserSubscription } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { deviceInfo } from '@/platform/deviceInfo';
import * as moEngage from '@/platform/measuring/moEngage';
import { platformName } from '@/platform/platformName';
import { currentPlanExpired } from '@/store/actions/titles';
import {
  clearSubscriptionListData,
  setLoginSuccessData,
  setMySubscriptionPlans,
  setUserInfo,
  setUserProfileId,
} from '@/store/actions/user';
import { store } from '@/store/store';
import { storeTexts } from '@/store/storeTexts';
import type { LoginRecord, UserInfoRecord } from '@/store/types';
import { Refusal } from './refusal';

// What a sign-in does to the app, step by step. Each way to sign in puts the steps in its own order.

/** The user of an answer, with the token of their session. An answer without a user signs nobody in. */
export function signedInUser({ data, headers }: SsoAnswer) {
  const { clientId, name, email, cellNumber } = data.data ?? {};
  if (!clientId) throw new Refusal();
  return { clientId, name, email, cellNumber, token: headers.authorization ?? '' };
}
export type SignedInUser = ReturnType<typeof signedInUser>;

/** Somebody who signs in with the app's own account. */
export const ownLogin = (user: Omit<SignedInUser, 'token'>, contactNumber?: string): LoginRecord => ({
  loginType: 'kxsso',
  name: user.name,
  email: user.email ?? '',
  profile_url: '',
  userId: user.clientId,
  contactNumber: contactNumber ?? '',
});

export const rememberClientId = (userProfileID: string) =>
  store.dispatch(setUserProfileId({ userProfileID }));

export function showUser({ name, email, contactNumber, profile_url }: LoginRecord): void {
  const user: UserInfoRecord = {
    userName: name,
    userEmail: email,
    userNumber: contactNumber ?? '',
    userImage: profile_url,
  };
  store.dispatch(setUserInfo({ userInfoStore: JSON.stringify(user) }));
  actionDispatch('STORE_USER_INFORMATION', user);
}

/** Shows the plans that the person has brought along. The first one is the current one. */
export function showPlans(plans: UserSubscription[]): void {
  const [plan] = plans;
  if (plan) store.dispatch(currentPlanExpired(!isLive(plan)));
  store.dispatch(setMySubscriptionPlans(isLive(plan) ? plans : []));
  if (!isLive(plan)) return;
  actionDispatch('SHOWHIDEHOMESCREENCTA', true);
  actionDispatch('UPDATE_IS_USER_SUBSCRIBED', { showHeaderTag: true, isUserSubscribed: true });
}

/** From now on the app counts the person as signed in. */
export function markSignedIn(login: LoginRecord): void {
  const before = signedInUserId();
  store.dispatch(setLoginSuccessData(login));
  if (before !== login.userId) {
    if (before) dispatchBoth('FORGET_OWN_TITLES');
    void takeTitlesAlong();
  }
  // These rows show what a guest, or the person before, can watch.
  store.dispatch(clearSubscriptionListData());
  void reportKeptPayment();
}

export function introduceToMarketing({ userId = '', email, contactNumber, name }: LoginRecord): void {
  moEngage.setUserUniqueId(userId);
  if (email) moEngage.setUserEmail(email);
  if (contactNumber) moEngage.setUserContactNumber(contactNumber);
  if (name) moEngage.setUserFirstName(name);
}

/** A blank clears the version of the phone that the person had before. */
export function tellPhoneVersion(): void {
  const isAndroid = platformName() === 'android';
  moEngage.setUserAttribute('Android Version', isAndroid ? deviceInfo.osVersion() : ' ');
  moEngage.setUserAttribute('iOS Version', isAndroid ? ' ' : deviceInfo.osVersion());
}

export const sessionBody = ({ clientId, token }: Pick<SignedInUser, 'clientId' | 'token'>) => ({
  token,
  client_id: clientId,
  device_id: deviceInfo.uniqueId(),
  device_name: `${deviceInfo.brand()}-${deviceInfo.model()}`,
});

export const keepOnboarded = (isOnboarded = false) => storeTexts([['ISONBOARDED', String(isOnboarded)]]);

/** Opens the user's session at the content API, and answers whether that has worked. */
export async function openSession(user: Pick<SignedInUser, 'clientId' | 'token'>): Promise<boolean> {
  const { data: answer } = await corvidApi.saveAuthData({ ...sessionBody(user), platform: platformName() });
  if (answer) void keepOnboarded(answer.data.data?.data?.isOnboarded);
  return !!answer;
}

export const trackSignIn = (method: string) =>
  analyticsTracker.track('sso_signin_sucess', { eventAction: method, eventLabel: 'existing' });

export const trackFailedSignIn = (method: string, reason: string) =>
  analyticsTracker.track('sso_signin_failure', {
    eventAction: method,
    eventLabel: `'existing' | ${reason}`,
  });
