import { storedUserInfo } from '@/account/currentUser';
import { authStorage } from '@/api/authStorage';
import { corvidApi } from '@/api/corvidApi';
import { ssoApi } from '@/api/signOnClient';
import { platformName } from '@/platform/platformName';
import { ssoAddress, ssoNumber } from './kit/phoneNumbers';

type Credentials = {
  identifier: string;
  isMobile: boolean;
  /** The password or the one-time code. */
  secret: string;
};

/** Asks the sign-on service, or for a guest who has bought on an iPhone the server that joins both accounts. */
export function askToSignIn({ identifier, isMobile, secret }: Credentials, isCode: boolean) {
  const body = { referrer: authStorage.REFERRER, ...ssoAddress(identifier, isMobile) };
  if (!isMobile) {
    return isCode
      ? ssoApi.emailLoginViaOtp({ ...body, otp: secret })
      : ssoApi.emailLoginViaPassword({ ...body, password: secret });
  }
  const { isUserDummy, userId } = storedUserInfo();
  if (Number(isUserDummy) !== 1 || platformName() !== 'ios') {
    return isCode
      ? ssoApi.mobileLoginViaOtp({ ...body, otp: secret })
      : ssoApi.mobileLoginViaPassword({ ...body, password: secret });
  }
  const joined = {
    referrer: authStorage.REFERRER,
    cellNumber: ssoNumber(identifier),
    register: false,
    newsletterConsent: false,
    isDummyUser: true,
    dummy_client_id: userId,
  } as const;
  return isCode
    ? corvidApi.mobileLoginViaOtpDummy({ ...joined, otp: secret })
    : corvidApi.mobileLoginViaPasswordDummy({ ...joined, password: secret });
}
