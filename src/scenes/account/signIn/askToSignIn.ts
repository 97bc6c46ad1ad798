import { authStorage } from '@/api/authStorage';
import { corvidApi } from '@/api/corvidApi';
import { ssoApi } from '@/api/signOnClient';
import { guestToJoin, joiningBody } from '../kit/guestPurchase';
import { ssoAddress } from '../kit/phoneNumbers';

export type Credentials = {
  identifier: string;
  isMobile: boolean;
  /** The password or the one-time code. */
  secret: string;
};

/** Asks the sign-on service or, for guests who have bought on an iPhone, the server that joins both accounts. */
export async function askToSignIn({ identifier, isMobile, secret }: Credentials, isCode: boolean) {
  const body = { referrer: authStorage.REFERRER, ...ssoAddress(identifier, isMobile) };
  if (!isMobile) {
    return isCode
      ? ssoApi.emailLoginViaOtp({ ...body, otp: secret })
      : ssoApi.emailLoginViaPassword({ ...body, password: secret });
  }
  const guestId = await guestToJoin();
  if (guestId) {
    const joining = joiningBody(identifier, guestId);
    return isCode
      ? corvidApi.mobileLoginViaOtpDummy({ ...joining, otp: secret })
      : corvidApi.mobileLoginViaPasswordDummy({ ...joining, password: secret });
  }
  return isCode
    ? ssoApi.mobileLoginViaOtp({ ...body, otp: secret })
    : ssoApi.mobileLoginViaPassword({ ...body, password: secret });
}
