import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { SsoHttpResponse } from '@/api/signOnClient';
import { withCountryCode } from './phoneNumbers';
import { AccountError } from './accountError';

/** Throws if the response contains no user. */
export function getUserFromResponse({ data, headers }: SsoHttpResponse) {
  const { clientId, name, email, cellNumber } = data.data ?? {};
  if (!clientId) throw new AccountError();
  return { clientId, name, email, cellNumber, token: headers.authorization ?? '' };
}
export type SignedInUser = ReturnType<typeof getUserFromResponse>;

/** Creates the login record of a user who signs in with the app's own account, not with a social one. */
export const createLoginRecord = ({ clientId, name, email, cellNumber }: Omit<SignedInUser, 'token'>) => ({
  loginType: 'kxsso',
  name,
  email: email ?? '',
  profile_url: '',
  userId: clientId,
  contactNumber: withCountryCode(cellNumber ?? ''),
});

export const reportSignInToAnalytics = (method: string) =>
  analyticsTracker.track('sso_signin_sucess', { eventAction: method, eventLabel: 'existing' });

export const reportFailedSignInToAnalytics = (method: string, reason: string) =>
  analyticsTracker.track('sso_signin_failure', {
    eventAction: method,
    // The quotes are part of the label.
    eventLabel: `'existing' | ${reason}`,
  });
