import { ssoUserRecord } from '@/constants/records';
import { flag, isRecord, parseFromServer, record, text, type ValueOf } from '@/constants/shapes';
import { config } from '@/platform/config';
import { authStorage } from './authStorage';
import { toHttpError } from './httpClients';
import { HttpError, isFinalFailure, httpRequest } from './httpRequest';
import { ssoMessage, getSsoClientNumber, type SsoResult } from './signOnClient';

// Guests who buy in the App Store get a guest account. If they sign in later, the request goes to the content server,
// which merges the two accounts. Its responses have the same format as those of the sign-on server.

type SignInBody = {
  cellNumber: string;
  referrer: string;
  register: boolean;
  newsletterConsent: boolean;
  isDummyUser: true;
  dummy_client_id?: string;
};

const signInOutcome = record({
  success: flag,
  message: ssoMessage,
  data: ssoUserRecord,
  headers: record({ authorization: text }),
});
type Outcome = ValueOf<typeof signInOutcome>;

/** After a sign-in with a code, the outcome is nested in `data`, except in some refusals. */
function parseOutcome(body: unknown): Outcome {
  const nested = isRecord(body) ? body.data : undefined;
  const isNested = isRecord(nested) && ('success' in nested || 'headers' in nested);
  return parseFromServer(signInOutcome, isNested ? nested : body) ?? {};
}

async function sendSignIn(path: string, body: SignInBody): Promise<Outcome> {
  const headers = { 'Content-Type': 'application/json', 'x-client': getSsoClientNumber() };
  try {
    return parseOutcome((await httpRequest.post(config.APP_API_URL + path, body, { headers })).data);
  } catch (error) {
    if (!(error instanceof HttpError && error.response)) throw error;
    const outcome = parseOutcome(error.response.data);
    if (isFinalFailure(error)) return { ...outcome, success: false };
    // A server that is down or busy hasn't checked the code or password, unless it refuses with a message.
    if (outcome.success !== false || !outcome.message?.text) throw error;
    return outcome;
  }
}

async function signIn(path: string, body: SignInBody): Promise<SsoResult> {
  const sessionNumber = authStorage.reserveSessionNumber();
  try {
    const { success, message, data, headers } = await sendSignIn(path, body);
    if (success === false) return { data: { data: { success: false, message }, headers: {} }, error: null };
    if (!data?.clientId || !headers?.authorization)
      throw new HttpError('The response has no user or no token');
    const { authorization } = headers;
    await authStorage.setAuthData(data, authorization, sessionNumber);
    return { data: { data: { success: true, data }, headers: { authorization } }, error: null };
  } catch (reason) {
    return { error: toHttpError(reason) };
  }
}

export const mobileLoginViaOtpDummy = (body: SignInBody & { otp: string }) =>
  signIn('v2.1/mobile/user/viaOtp', body);

export const mobileLoginViaPasswordDummy = (body: SignInBody & { password: string }) =>
  signIn('v2.1/mobile/user/viaPassword', body);
