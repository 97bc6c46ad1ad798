import { analyticsTracker } from '@/analytics/analyticsTracker';
import { authStorage } from '@/api/authStorage';
import { ssoApi } from '@/api/signOnClient';
import { withCountryCode } from './phoneNumbers';
import { requireSuccess } from './accountError';

const { OTP_FOR, REFERRER } = authStorage;

type CodeRecipient = { number: string; email: string; name: string };

/**
 * Sends a code to a phone number. Returns whether the number has an account, and the server's `isMergeable` flag, which
 * the app sends back when the user signs in.
 */
export async function sendCodeToNumber({ number, email, name }: CodeRecipient) {
  const createBody = (otpFor: string) => ({
    otpFor,
    referrer: REFERRER,
    cellNumber: withCountryCode(number),
    email,
    fullname: name,
  });
  const { registered, isMergeable } =
    requireSuccess(await ssoApi.mobileRegister(createBody(OTP_FOR.SIGNUP))).data.data ?? {};
  // For new users, the request above has already sent the code.
  if (registered === false) return { registered, isMergeable };

  analyticsTracker.trackAppsFlyerEvents('logged_in');
  const codeResponse = requireSuccess(await ssoApi.mobileGenerateOtp(createBody(OTP_FOR.LOGIN)));
  return { registered: true, isMergeable: codeResponse.data.isMergeable };
}
