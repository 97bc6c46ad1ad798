import { ssoUserData } from '@/constants/records';
import { readSent } from '@/constants/shapes';
import { config } from '@/platform/config';
import { authStorage } from './authStorage';
import { asHttpError } from './httpClients';
import { bodyOfAnyAnswer, HttpError, plainRequest } from './plainRequest';
import { ssoClientNumber, type SsoResult } from './signOnClient';

// A purchase in the app store without a sign-in creates an account of its own. These sign-ins go to the
// content API, which joins that account with the user's; the answers look like those of the sign-on service.

type SignInBody = {
  cellNumber: string;
  referrer: string;
  register: boolean;
  newsletterConsent: boolean;
  isDummyUser: true;
  dummy_client_id?: string;
};

type Outcome<Message> = {
  success?: boolean | 0;
  message?: Message;
  data?: unknown;
  headers?: { authorization?: string };
};

const ask = <Body>(path: string, body: SignInBody) =>
  bodyOfAnyAnswer(
    plainRequest.post<Body>(config.APP_API_URL + path, body, {
      headers: { 'Content-Type': 'application/json', 'x-client': ssoClientNumber() },
    }),
  );

async function signedIn(outcome: Promise<Outcome<string>>): Promise<SsoResult> {
  const turn = authStorage.takeTurn();
  try {
    const { success, message, headers, ...answer } = await outcome;
    if (success === false || success === 0) {
      return { data: { data: { success: false, message: { text: message } }, headers: {} }, error: null };
    }
    const data = readSent(ssoUserData, answer.data);
    if (!data || !headers?.authorization) throw new HttpError('The answer has no user or no token');
    await authStorage.setAuthData(data, headers.authorization, turn);
    const { authorization } = headers;
    return { data: { data: { success: true, data }, headers: { authorization } }, error: null };
  } catch (reason) {
    return { error: asHttpError(reason) };
  }
}

export const mobileLoginViaOtpDummy = (body: SignInBody & { otp: string }) =>
  signedIn(
    ask<{ data: Outcome<{ text?: string }> }>('v2.1/mobile/user/viaOtp', body).then(({ data }) => ({
      ...data,
      message: data.message?.text,
    })),
  );

export const mobileLoginViaPasswordDummy = (body: SignInBody & { password: string }) =>
  signedIn(ask<Outcome<string>>('v2.1/mobile/user/viaPassword', body));
