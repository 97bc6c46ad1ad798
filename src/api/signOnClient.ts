import { hmac } from '@noble/hashes/hmac.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { ssoUserData } from '@/constants/records';
import { flag, isRecord, readSent, record, text, type Shape, type ValueOf } from '@/constants/shapes';
import { config } from '@/platform/config';
import { platformName } from '@/platform/platformName';
import { authStorage } from './authStorage';
import { asHttpError, type ApiResult } from './httpClients';
import { bodyInShape, isRefused, plainRequest, type HttpError, type HttpResponse } from './plainRequest';

/** Some say it in a text, others in a record around it. */
export const message: Shape<{ text?: string }> = (value) => ({
  text: text(isRecord(value) ? value.text : value),
});

const ssoResponse = record({
  success: flag,
  /** Written for the user. */
  message,
  /** The user, when the answer signs somebody in. */
  data: ssoUserData,
  isMergeable: flag,
});
/** The body of a sign-on answer. */
type SsoResponse = ValueOf<typeof ssoResponse>;

/** The header "authorization" of a sign-in answer is the new token. */
export type SsoAnswer = Pick<HttpResponse<SsoResponse>, 'data' | 'headers'>;

/** Without `data` no usable answer came. */
export type SsoResult = { data?: SsoAnswer; error: object | null };

/** The number under which the sign-on service knows the app of this platform. */
export const ssoClientNumber = () => (platformName() === 'android' ? '1016' : '1017');

/** HMAC with SHA-256 in hexadecimal digits. A request without a body signs the empty text. */
const signatureOf = (text: string) =>
  bytesToHex(hmac(sha256, utf8ToBytes(config.SECRET_KEY), utf8ToBytes(text)));

/**
 * A wrong code or password can be refused by the status as well as in the body, which has the words for the person. A
 * service that is only busy has refused nothing, unless it says why.
 */
function refusalIn(error: HttpError, { deniesWith500 }: Endpoint): HttpResponse<SsoResponse> | undefined {
  const { response } = error;
  if (!response || response.status > 500) return undefined;
  const body = readSent(ssoResponse, response.data);
  const isMeant = response.status === 500 ? deniesWith500 : !!body?.message?.text;
  const saysNo = body?.success === false && isMeant;
  return isRefused(error) || saysNo ? { ...response, data: { ...body, success: false } } : undefined;
}

/**
 * Runs one request of the sign-on service. The body goes out with the very text that is signed,
 * because the service could not write the same JSON again character by character.
 */
async function callSsoApi(
  request: Endpoint,
  body?: object,
  authorization?: string,
): Promise<ApiResult<SsoResponse>> {
  try {
    const authPayload = body && JSON.stringify(body);
    const headers = {
      'Content-Type': 'application/json',
      Authorization: authorization ?? (await authStorage.getAuthToken()),
      'X-Client': ssoClientNumber(),
      'X-Platform': platformName(),
      'X-Authorization': signatureOf(authPayload ?? ''),
    };
    const url = config.SSO_API_URL + request.path;
    const options = { headers };
    const answer =
      request.method === 'GET'
        ? await plainRequest.get<unknown>(url, options)
        : await plainRequest.post<unknown>(url, { ...body, authPayload }, options);
    return { data: { ...answer, data: bodyInShape(ssoResponse, answer) }, error: null, syserror: null };
  } catch (reason) {
    const error = asHttpError(reason);
    return { data: refusalIn(error, request), error, syserror: error };
  }
}

type Endpoint = {
  path: string;
  method?: 'GET';
  /** What becomes of the token of a successful answer. */
  onSuccess?: 'keepSignIn' | 'allowNewPassword';
  /** "We do not know them" can come with the status 500. Of a code or a password, that says nothing. */
  deniesWith500?: true;
};

const ssoEndpoints = {
  emailRegister: { path: '/v4/email/home' },
  mobileRegister: { path: '/v4/mobile/home' },
  emailGenerateOtp: { path: '/v3/email/generateOtp' },
  mobileGenerateOtp: { path: '/v3/mobile/generateOtp' },
  emailRegistrationOtpVerification: { path: '/v3/email/registration/verifyOtp', onSuccess: 'keepSignIn' },
  mobileRegistrationOtpVerification: { path: '/v3/mobile/registration/verifyOtp', onSuccess: 'keepSignIn' },
  emailLoginViaPassword: { path: '/v3/email/login/viaPassword', onSuccess: 'keepSignIn' },
  mobileLoginViaPassword: { path: '/v3/mobile/login/viaPassword', onSuccess: 'keepSignIn' },
  emailLoginViaOtp: { path: '/v3/email/login/viaOtp', onSuccess: 'keepSignIn' },
  mobileLoginViaOtp: { path: '/v3/mobile/login/viaOtp', onSuccess: 'keepSignIn' },
  emailForgotPasswordVerifyOtp: { path: '/v3/email/forgotPassword/verifyOtp', onSuccess: 'allowNewPassword' },
  mobileForgotPasswordVerifyOtp: {
    path: '/v3/mobile/forgotPassword/verifyOtp',
    onSuccess: 'allowNewPassword',
  },
  setPassword: { path: '/v3/setPassword' },
  updatePassword: { path: '/v3/updatePassword' },
  saveLoginData: { path: '/v3/save', onSuccess: 'keepSignIn' },
  authenticateAppleId: {
    path: '/v3/authenticateAppleId',
    method: 'GET',
    onSuccess: 'keepSignIn',
    deniesWith500: true,
  },
  logout: { path: '/v3/logout' },
} as const satisfies Record<string, Endpoint>;

/** Of whoever has proved that a forgotten password is theirs. It signs nobody in, so the phone does not keep it. */
let newPasswordToken: string | undefined;

async function perform(endpoint: Endpoint, body?: object, authorization?: string): Promise<SsoResult> {
  const turn = authStorage.takeTurn();
  const { data, error } = await callSsoApi(endpoint, body, authorization);
  if (!data?.data?.success) return { data, error };
  try {
    const { authorization: token } = data.headers;
    if (endpoint.onSuccess === 'allowNewPassword') newPasswordToken = token;
    if (endpoint.onSuccess !== 'keepSignIn') return { data, error };
    // An answer without a token names nobody. It signs nobody in, and must not take away the sign-in that is there.
    const user = token ? data.data.data : undefined;
    if (user?.clientId) await authStorage.setAuthData(user, token, turn);
    return { data: { ...data, data: { ...data.data, data: user } }, error };
  } catch (reason) {
    // Whoever is told "signed in" sends requests with the kept sign-in, so without it this is a failure.
    return { error: asHttpError(reason) };
  }
}

type WithBody = Exclude<keyof typeof ssoEndpoints, 'authenticateAppleId' | 'logout'>;

const withBody = Object.fromEntries(
  Object.entries(ssoEndpoints).map(([name, endpoint]) => [name, (body: object) => perform(endpoint, body)]),
) as Record<WithBody, (body: object) => Promise<SsoResult>>;

/** The sign-on service. No operation rejects; the sign-in kept on this phone follows each successful answer. */
export const ssoApi = {
  ...withBody,
  updatePassword: (body: object) => perform(ssoEndpoints.updatePassword, body, newPasswordToken),
  authenticateAppleId: (appleId: string) =>
    perform(ssoEndpoints.authenticateAppleId, undefined, `${authStorage.REFERRER}-${appleId}`),
  /** Ends the session of a token that this phone has already forgotten. */
  logout: (token: string) => perform(ssoEndpoints.logout, undefined, token),
};
