import { authStorage } from '@/api/authStorage';
import { corvidApi } from '@/api/corvidApi';
import { ssoApi } from '@/api/signOnClient';
import { findGuestIdToMerge, createMergeRequestBody } from '../shared/guestMerge';
import { getSsoIdentity } from '../shared/phoneNumbers';

export type Credentials = {
  identifier: string;
  isMobile: boolean;
  /** The password or, with `usesOtp`, the one-time code. */
  secret: string;
  usesOtp: boolean;
};

/**
 * Sends the credentials to the sign-on server. If a guest who bought a plan on this iPhone signs in with a mobile
 * number, the credentials go to the content server instead, which merges the two accounts.
 */
export async function sendCredentials({ identifier, isMobile, secret, usesOtp }: Credentials) {
  const body = { referrer: authStorage.REFERRER, ...getSsoIdentity(identifier, isMobile) };
  if (!isMobile) {
    return usesOtp
      ? ssoApi.emailLoginViaOtp({ ...body, otp: secret })
      : ssoApi.emailLoginViaPassword({ ...body, password: secret });
  }
  const guestId = await findGuestIdToMerge();
  if (guestId) {
    const mergeBody = createMergeRequestBody(identifier, guestId);
    return usesOtp
      ? corvidApi.mobileLoginViaOtpDummy({ ...mergeBody, otp: secret })
      : corvidApi.mobileLoginViaPasswordDummy({ ...mergeBody, password: secret });
  }
  return usesOtp
    ? ssoApi.mobileLoginViaOtp({ ...body, otp: secret })
    : ssoApi.mobileLoginViaPassword({ ...body, password: secret });
}
