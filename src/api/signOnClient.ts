import { hmac } from '@noble/hashes/hmac.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { ssoUserRecord } from '@/constants/records';
import { flag, isRecord, parseFromServer, record, text, type Shape, type ValueOf } from '@/constants/shapes';
import { config } from '@/platform/config';
import { platformName } from '@/platform/platformName';
import { authStorage } from './authStorage';
import { toHttpError, type ApiResult } from './httpClients';
import { parseBody, isFinalFailure, httpRequest, type HttpError, type HttpResponse } from './httpRequest';

/** Servers send messages either as a string, or as an object with the string in `text`. */
export const ssoMessage: Shape<{ text?: string }> = (value) => ({
  text: text(isRecord(value) ? value.text : value),
});

const ssoResponse = record({
  success: flag,
  /** Written for the user. */
  message: ssoMessage,
  /** The user, if the response signs them in. */
  data: ssoUserRecord,
  isMergeable: flag,
});
type SsoResponse = ValueOf<typeof ssoResponse>;

/** After a sign-in, the `authorization` header is the new token. */
export type SsoHttpResponse = Pick<HttpResponse<SsoResponse>, 'data' | 'headers'>;

/** `data` is undefined if there was no usable response. */
export type SsoResult = { data?: SsoHttpResponse; error: object | null };

export const getSsoClientNumber = () => (platformName() === 'android' ? '1016' : '1017');

/** A hex-encoded HMAC-SHA256. Requests without a body sign the empty string. */
const getSignature = (text: string) =>
  bytesToHex(hmac(sha256, utf8ToBytes(config.SECRET_KEY), utf8ToBytes(text)));

/**
 * Returns the response if the server has refused the request, for example because of a wrong code. Either the status or
 * the body says so. A busy server hasn't refused anything, unless the body has a message for the user.
 */
function findRefusal(error: HttpError, { refusesWith500 }: Endpoint): HttpResponse<SsoResponse> | undefined {
  const { response } = error;
  if (!response || response.status > 500) return undefined;
  const body = parseFromServer(ssoResponse, response.data);
  const canBeRefusal = response.status === 500 ? refusesWith500 : !!body?.message?.text;
  const isRefusedInBody = body?.success === false && canBeRefusal;
  return isFinalFailure(error) || isRefusedInBody
    ? { ...response, data: { ...body, success: false } }
    : undefined;
}

/**
 * Sends a request to the sign-on server. The body also contains the signed text, because the server can't recreate it
 * exactly from the other fields.
 */
async function callSsoApi(
  endpoint: Endpoint,
  body?: object,
  authorization?: string,
): Promise<ApiResult<SsoResponse>> {
  try {
    const authPayload = body && JSON.stringify(body);
    const headers = {
      'Content-Type': 'application/json',
      Authorization: authorization ?? (await authStorage.getAuthToken()),
      'X-Client': getSsoClientNumber(),
      'X-Platform': platformName(),
      'X-Authorization': getSignature(authPayload ?? ''),
    };
    const url = config.SSO_API_URL + endpoint.path;
    const options = { headers };
    const response =
      endpoint.method === 'GET'
        ? await httpRequest.get<unknown>(url, options)
        : await httpRequest.post<unknown>(url, { ...body, authPayload }, options);
    return { data: { ...response, data: parseBody(ssoResponse, response) }, error: null, syserror: null };
  } catch (reason) {
    const error = toHttpError(reason);
    return { data: findRefusal(error, endpoint), error, syserror: error };
  }
}

type Endpoint = {
  path: string;
  method?: 'GET';
  /** What to do with the token of a successful response. */
  tokenUse?: 'saveSignIn' | 'allowNewPassword';
  /** This endpoint also responds with 500 if the user is unknown. Others only do so when they fail. */
  refusesWith500?: true;
};

const ssoEndpoints = {
  emailRegister: { path: '/v4/email/home' },
  mobileRegister: { path: '/v4/mobile/home' },
  emailGenerateOtp: { path: '/v3/email/generateOtp' },
  mobileGenerateOtp: { path: '/v3/mobile/generateOtp' },
  emailRegistrationOtpVerification: { path: '/v3/email/registration/verifyOtp', tokenUse: 'saveSignIn' },
  mobileRegistrationOtpVerification: { path: '/v3/mobile/registration/verifyOtp', tokenUse: 'saveSignIn' },
  emailLoginViaPassword: { path: '/v3/email/login/viaPassword', tokenUse: 'saveSignIn' },
  mobileLoginViaPassword: { path: '/v3/mobile/login/viaPassword', tokenUse: 'saveSignIn' },
  emailLoginViaOtp: { path: '/v3/email/login/viaOtp', tokenUse: 'saveSignIn' },
  mobileLoginViaOtp: { path: '/v3/mobile/login/viaOtp', tokenUse: 'saveSignIn' },
  emailForgotPasswordVerifyOtp: { path: '/v3/email/forgotPassword/verifyOtp', tokenUse: 'allowNewPassword' },
  mobileForgotPasswordVerifyOtp: {
    path: '/v3/mobile/forgotPassword/verifyOtp',
    tokenUse: 'allowNewPassword',
  },
  setPassword: { path: '/v3/setPassword' },
  updatePassword: { path: '/v3/updatePassword' },
  saveLoginData: { path: '/v3/save', tokenUse: 'saveSignIn' },
  authenticateAppleId: {
    path: '/v3/authenticateAppleId',
    method: 'GET',
    tokenUse: 'saveSignIn',
    refusesWith500: true,
  },
  logout: { path: '/v3/logout' },
} as const satisfies Record<string, Endpoint>;

/** With this token, users who forgot their password can set a new one. It doesn't sign them in, so it isn't saved. */
let newPasswordToken: string | undefined;

async function runOperation(endpoint: Endpoint, body?: object, authorization?: string): Promise<SsoResult> {
  const sessionNumber = authStorage.reserveSessionNumber();
  const { data, error } = await callSsoApi(endpoint, body, authorization);
  if (!data?.data?.success) return { data, error };
  try {
    const { authorization: token } = data.headers;
    if (endpoint.tokenUse === 'allowNewPassword') newPasswordToken = token;
    if (endpoint.tokenUse !== 'saveSignIn') return { data, error };
    // A response without a token isn't a sign-in, and must not replace the saved one.
    const user = token ? data.data.data : undefined;
    if (user?.clientId) await authStorage.setAuthData(user, token, sessionNumber);
    return { data: { ...data, data: { ...data.data, data: user } }, error };
  } catch (reason) {
    // Later requests use the saved sign-in, so if it can't be saved, the sign-in has failed.
    return { error: toHttpError(reason) };
  }
}

type OperationWithBody = Exclude<keyof typeof ssoEndpoints, 'authenticateAppleId' | 'logout'>;

const operationsWithBody = Object.fromEntries(
  Object.entries(ssoEndpoints).map(([name, endpoint]) => [
    name,
    (body: object) => runOperation(endpoint, body),
  ]),
) as Record<OperationWithBody, (body: object) => Promise<SsoResult>>;

/** The sign-on server. Operations never reject. Successful sign-ins are saved on this phone. */
export const ssoApi = {
  ...operationsWithBody,
  updatePassword: (body: object) => runOperation(ssoEndpoints.updatePassword, body, newPasswordToken),
  authenticateAppleId: (appleId: string) =>
    runOperation(ssoEndpoints.authenticateAppleId, undefined, `${authStorage.REFERRER}-${appleId}`),
  /** Ends the session of a token that is no longer saved on this phone. */
  logout: (token: string) => runOperation(ssoEndpoints.logout, undefined, token),
};
