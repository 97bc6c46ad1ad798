import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { SsoAnswer } from '@/api/signOnClient';
import { withCountryCode } from './phoneNumbers';
import { SignInError } from './signInError';

// Shared by the different ways to sign in, before and alongside `markSignedIn`.

/** Returns the user in an answer, with the token of their session. Throws if there is no user. */
export function getSignedInUser({ data, headers }: SsoAnswer) {
  const { clientId, name, email, cellNumber } = data.data ?? {};
  if (!clientId) throw new SignInError();
  return { clientId, name, email, cellNumber, token: headers.authorization ?? '' };
}
export type SignedInUser = ReturnType<typeof getSignedInUser>;

/** The login record of users who sign in with an account of the app itself. */
export const createLoginRecord = ({ clientId, name, email, cellNumber }: Omit<SignedInUser, 'token'>) => ({
  loginType: 'kxsso',
  name,
  email: email ?? '',
  profile_url: '',
  userId: clientId,
  contactNumber: withCountryCode(cellNumber ?? ''),
});

export const trackSignIn = (method: string) =>
  analyticsTracker.track('sso_signin_sucess', { eventAction: method, eventLabel: 'existing' });

export const trackFailedSignIn = (method: string, reason: string) =>
  analyticsTracker.track('sso_signin_failure', {
    eventAction: method,
    eventLabel: `'existing' | ${reason}`,
  });
