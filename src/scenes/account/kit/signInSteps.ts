import { untilDone } from '@/account/untilDone';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import type { SsoAnswer } from '@/api/signOnClient';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { storeTexts } from '@/store/storeTexts';
import { ssoNumber } from './phoneNumbers';
import { Refusal } from './refusal';

// What the ways to sign in share before and beside `markSignedIn`.

/** The user of an answer, with the token of their session. An answer without a user signs nobody in. */
export function signedInUser({ data, headers }: SsoAnswer) {
  const { clientId, name, email, cellNumber } = data.data ?? {};
  if (!clientId) throw new Refusal();
  return { clientId, name, email, cellNumber, token: headers.authorization ?? '' };
}
export type SignedInUser = ReturnType<typeof signedInUser>;

/** Somebody who signs in with the app's own account. */
export const ownLogin = ({ clientId, name, email, cellNumber }: Omit<SignedInUser, 'token'>) => ({
  loginType: 'kxsso',
  name,
  email: email ?? '',
  profile_url: '',
  userId: clientId,
  contactNumber: ssoNumber(cellNumber ?? ''),
});

type Session = Pick<SignedInUser, 'clientId' | 'token'>;

/** Opens the user's session at the content API, and answers whether that has worked. */
export async function openSession({ clientId, token }: Session): Promise<boolean> {
  const { data: answer } = await corvidApi.saveAuthData({
    token,
    client_id: clientId,
    device_id: deviceInfo.uniqueId(),
    device_name: `${deviceInfo.brand()}-${deviceInfo.model()}`,
    platform: platformName(),
  });
  if (answer) void storeTexts([['ISONBOARDED', String(answer.data.data?.data?.isOnboarded ?? false)]]);
  return !!answer;
}

/** For somebody who is signed in already: a session that cannot be opened now is opened later. */
export const openSessionInTime = (user: Session) => untilDone(() => openSession(user));

export const trackSignIn = (method: string) =>
  analyticsTracker.track('sso_signin_sucess', { eventAction: method, eventLabel: 'existing' });

export const trackFailedSignIn = (method: string, reason: string) =>
  analyticsTracker.track('sso_signin_failure', {
    eventAction: method,
    eventLabel: `'existing' | ${reason}`,
  });
