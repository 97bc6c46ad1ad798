import { analyticsTracker } from '@/analytics/analyticsTracker';
import { authStorage } from '@/api/authStorage';
import { ssoApi } from '@/api/signOnClient';
import { ssoNumber } from './phoneNumbers';
import { agreed } from './refusal';

const { OTP_FOR, REFERRER } = authStorage;

type Person = { number: string; email: string; name: string };

/** Has a code sent to a number, and tells whether the number has an account. */
export async function sendNumberCode({ number, email, name }: Person) {
  const about = (otpFor: string) => ({
    otpFor,
    referrer: REFERRER,
    cellNumber: ssoNumber(number),
    email,
    fullname: name,
  });
  const { registered, isMergeable } =
    agreed(await ssoApi.mobileRegister(about(OTP_FOR.SIGNUP))).data.data ?? {};
  // Somebody new gets their code with this answer.
  if (registered === false) return { registered, isMergeable };

  analyticsTracker.trackAppsFlyerEvents('logged_in');
  const code = agreed(await ssoApi.mobileGenerateOtp(about(OTP_FOR.LOGIN)));
  return { registered: true, isMergeable: code.data.isMergeable };
}
