import { authStorage } from '@/api/authStorage';
import { corvidApi } from '@/api/corvidApi';
import { ssoApi } from '@/api/signOnClient';
import { findGuestIdToMerge, mergeRequestBody } from '../kit/guestPurchase';
import { getSsoIdentity } from '../kit/phoneNumbers';

export type Credentials = {
  identifier: string;
  isMobile: boolean;
  /** The password or the one-time code. */
  secret: string;
};

/** Asks the sign-on service or, for guests who have bought on an iPhone, the server that joins both accounts. */
export async function requestSignIn({ identifier, isMobile, secret }: Credentials, isCode: boolean) {
  const body = { referrer: authStorage.REFERRER, ...getSsoIdentity(identifier, isMobile) };
  if (!isMobile) {
    return isCode
      ? ssoApi.emailLoginViaOtp({ ...body, otp: secret })
      : ssoApi.emailLoginViaPassword({ ...body, password: secret });
  }
  const guestId = await findGuestIdToMerge();
  if (guestId) {
    const joining = mergeRequestBody(identifier, guestId);
    return isCode
      ? corvidApi.mobileLoginViaOtpDummy({ ...joining, otp: secret })
      : corvidApi.mobileLoginViaPasswordDummy({ ...joining, password: secret });
  }
  return isCode
    ? ssoApi.mobileLoginViaOtp({ ...body, otp: secret })
    : ssoApi.mobileLoginViaPassword({ ...body, password: secret });
}
