import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { SsoAnswer } from '@/api/signOnClient';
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

export const trackSignIn = (method: string) =>
  analyticsTracker.track('sso_signin_sucess', { eventAction: method, eventLabel: 'existing' });

export const trackFailedSignIn = (method: string, reason: string) =>
  analyticsTracker.track('sso_signin_failure', {
    eventAction: method,
    eventLabel: `'existing' | ${reason}`,
  });
