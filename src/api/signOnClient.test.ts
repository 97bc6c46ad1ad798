import { createHmac } from 'node:crypto';
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { storage } from '@/platform/storage';
import { startTestServer } from './testServer';

const server = await startTestServer();
const { ssoApi } = await import('./signOnClient');
const { authStorage } = await import('./authStorage');
const { corvidApi } = await import('./corvidApi');
const { getRefusalMessage } = await import('./httpRequest');

const user = { clientId: 'kx-7', name: 'Asha' };
const signInResponse = { body: { success: true, data: user }, headers: { authorization: 'new-token' } };
const getSignature = (text: string) =>
  createHmac('sha256', 'sample-signature-key').update(text).digest('hex');

beforeEach(() => localStorage.clear());
afterAll(() => server.close());

test("sends the exact text that it signs, with the user's token", async () => {
  await authStorage.setAuthData(user, 'old-token');
  const body = { email: 'asha@example.in', password: 'पासवर्ड "1"' };
  await ssoApi.emailLoginViaPassword(body);

  const { method, url, headers, text } = server.getLastRequest();
  const { authPayload, ...sent } = JSON.parse(text);
  expect(`${method} ${url}`).toBe('POST /sign-on/v3/email/login/viaPassword');
  expect(sent).toEqual(body);
  expect(authPayload).toBe(JSON.stringify(body));
  expect(headers).toMatchObject({
    'content-type': 'application/json',
    authorization: 'old-token',
    'x-client': '1016',
    'x-platform': 'android',
    'x-authorization': getSignature(authPayload),
  });
});

test('signs in Apple users by their Apple ID, even if another user is signed in', async () => {
  await authStorage.setAuthData(user, 'old-token');
  server.respondWith(signInResponse);
  await ssoApi.authenticateAppleId('0012');
  const { method, headers, text } = server.getLastRequest();
  expect([method, text]).toEqual(['GET', '']);
  expect(headers).toMatchObject({
    authorization: 'sample-referrer-0012',
    'x-authorization': getSignature(''),
  });
  expect(await authStorage.getAuthToken()).toBe('new-token');
});

test.each([
  ['treats an Apple user as unknown after a refusal', { status: 500, body: { success: false } }, false],
  [
    "doesn't treat an Apple user as unknown after an internal error",
    { status: 500, body: { message: 'Internal error' } },
    undefined,
  ],
  [
    "doesn't treat an Apple user as unknown if the server is down",
    { status: 503, body: { success: false } },
    undefined,
  ],
])('%s', async (_case, response, success) => {
  server.respondWith(response);
  expect((await ssoApi.authenticateAppleId('0012')).data?.data.success).toBe(success);
});

const codeBody = { email: 'asha@example.in', otp: '1234' };
const signInWithCode = () => ssoApi.emailLoginViaOtp(codeBody);

test('replaces the saved sign-in when the user signs in again', async () => {
  await authStorage.setAuthData(user, 'old-token');
  server.respondWith(signInResponse);
  await signInWithCode();
  expect(await authStorage.getAuthData()).toEqual({ authData: user, authToken: 'new-token' });
});

test.each([
  ['a response without a token', signInWithCode, { body: signInResponse.body }],
  ['a response without a user', signInWithCode, { body: { success: true }, headers: signInResponse.headers }],
  ['a refused sign-in', signInWithCode, { body: { success: false } }],
  ['a sign-in with an error status', signInWithCode, { ...signInResponse, status: 401 }],
  ['a request for a code', () => ssoApi.emailGenerateOtp(codeBody), signInResponse],
  ['signing out an older session', () => ssoApi.logout('older'), { body: { success: true } }],
])('keeps the saved sign-in after %s', async (_case, call, response) => {
  await authStorage.setAuthData(user, 'old-token');
  server.respondWith(response);
  await call();
  expect(await authStorage.getAuthData()).toEqual({ authData: user, authToken: 'old-token' });
});

test("uses a token to reset a forgotten password, but doesn't save the token", async () => {
  server.respondWith(signInResponse);
  await ssoApi.emailForgotPasswordVerifyOtp(codeBody);
  expect(await authStorage.getAuthToken()).toBe('');
  await ssoApi.updatePassword({ password: 'Harbour8#' });
  expect(server.getLastRequest().headers).toMatchObject({ authorization: 'new-token' });
});

test.each([
  [
    'with a nested message',
    { status: 401, body: { success: false, message: { text: 'Wrong code' } } },
    'Wrong code',
  ],
  ['with a plain message', { status: 400, body: { success: 0, message: 'Wrong code' } }, 'Wrong code'],
  ['with a message and status 429', { status: 429, body: { success: false, message: 'Wait' } }, 'Wait'],
  ['with a message, but no `success` field', { status: 409, body: { message: 'Old number' } }, 'Old number'],
  ['without a body', { status: 422 }, undefined],
])('treats the code as refused after a response %s', async (_case, response, message) => {
  server.respondWith(response);
  const { data } = await signInWithCode();
  expect(data?.data.success).toBe(false);
  expect(data?.data.message?.text).toBe(message);
});

test.each([
  ['is down', { status: 503, body: { success: false } }],
  ['fails', { status: 500, body: { success: false } }],
  ['is busy, and sends no body', { status: 429 }],
  ['is busy, and sends no message', { status: 429, body: { success: false } }],
])("doesn't treat a code as refused if the sign-on server %s", async (_case, response) => {
  server.respondWith(response);
  expect((await signInWithCode()).data).toBeUndefined();
});

test("fails to sign in if the sign-in can't be saved on the phone", async () => {
  server.respondWith(signInResponse);
  const storageSet = vi.spyOn(storage, 'set').mockRejectedValue(new Error('full'));
  const { data, error } = await signInWithCode();
  storageSet.mockRestore();
  expect(data).toBeUndefined();
  expect(error).toBeTruthy();
});

test.each([
  ['no record', null],
  ['a broken record', '{"authData":'],
  ['a record without a user', '{"authToken":""}'],
])('treats the user as a guest if storage contains %s', async (_case, text) => {
  if (text) localStorage.setItem('AUTH_DATA_STORAGE_KEY', text);
  expect([await authStorage.getAuthToken(), await authStorage.getClientID()]).toEqual(['', '']);
});

const signInBody = {
  cellNumber: '919800000000',
  referrer: 'r',
  register: false,
  newsletterConsent: false,
  isDummyUser: true,
  dummy_client_id: 'kx-store',
} as const;
const flatSuccess = { success: true, data: user, headers: { authorization: 'new-token' } };
const refusal = { data: { success: false, message: { text: 'Wrong code' } }, headers: {} };
const success = { data: { success: true, data: user }, headers: { authorization: 'new-token' } };

test.each([
  ['succeeds with the right code', 'Otp', { body: { data: flatSuccess } }, success],
  ['succeeds with the right password', 'Password', { body: flatSuccess }, success],
  [
    'is refused with a wrong code',
    'Otp',
    { body: { data: { success: false, message: { text: 'Wrong code' } } } },
    refusal,
  ],
  [
    'is refused with a wrong code and status 400',
    'Otp',
    { status: 400, body: { message: 'Wrong code' } },
    refusal,
  ],
  [
    'is refused with a wrong password',
    'Password',
    { status: 401, body: { success: 0, message: 'Wrong code' } },
    refusal,
  ],
  ['fails without a connection', 'Otp', { drop: true }, undefined],
  ['fails if the server is down', 'Otp', { status: 503, body: { success: false } }, undefined],
  ['fails if the response contains no user', 'Password', { body: { success: true } }, undefined],
  [
    'fails if the response contains no client ID',
    'Password',
    { body: { ...flatSuccess, data: { name: 'Asha' } } },
    undefined,
  ],
  ['fails if the response is not JSON', 'Otp', { body: 'busy' }, undefined],
] as const)('signing in from a guest account %s', async (_case, method, response, expected) => {
  server.respondWith(response);
  server.requests.length = 0;
  const result =
    method === 'Otp'
      ? await corvidApi.mobileLoginViaOtpDummy({ ...signInBody, otp: '1234' })
      : await corvidApi.mobileLoginViaPasswordDummy({ ...signInBody, password: 'p' });
  const [request] = server.requests;
  expect(request.url).toBe(`/content/v2.1/mobile/user/via${method}`);
  expect(request.headers).toMatchObject({ 'x-client': '1016' });
  expect(request.headers).not.toHaveProperty('authorization');
  expect(result.data).toEqual(expected);
  expect(await authStorage.getAuthToken()).toBe(expected === success ? 'new-token' : '');
});

test("keeps the server's message if signing in from a guest account fails", async () => {
  server.respondWith({ status: 500, body: { message: { text: 'Wrong password' } } });
  const { data, error } = await corvidApi.mobileLoginViaPasswordDummy({
    ...signInBody,
    password: 'p',
  });
  expect([data, getRefusalMessage(error)]).toEqual([undefined, 'Wrong password']);
});
