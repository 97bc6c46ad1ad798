import { createHmac } from 'node:crypto';
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { storage } from '@/platform/storage';
import { startTestServer } from './testServer';

const server = await startTestServer();
const { ssoApi } = await import('./signOnClient');
const { authStorage } = await import('./authStorage');
const { corvidApi } = await import('./corvidApi');
const { refusalMessage } = await import('./plainRequest');

const user = { clientId: 'kx-7', name: 'Asha' };
const signedIn = { body: { success: true, data: user }, headers: { authorization: 'new-token' } };
const signatureOf = (text: string) => createHmac('sha256', 'sample-signature-key').update(text).digest('hex');

beforeEach(() => localStorage.clear());
afterAll(() => server.close());

test('sends the exact text that it signs', async () => {
  await authStorage.setAuthData(user, 'old-token');
  const body = { email: 'asha@example.in', password: 'पासवर्ड "1"' };
  await ssoApi.emailLoginViaPassword(body);

  const { method, url, headers, text } = server.last();
  const { authPayload, ...sent } = JSON.parse(text);
  expect(`${method} ${url}`).toBe('POST /sign-on/v3/email/login/viaPassword');
  expect(sent).toEqual(body);
  expect(authPayload).toBe(JSON.stringify(body));
  expect(headers).toMatchObject({
    'content-type': 'application/json',
    authorization: 'old-token',
    'x-client': '1016',
    'x-platform': 'android',
    'x-authorization': signatureOf(authPayload),
  });
});

test('looks up Apple users by their Apple ID, even if someone is signed in', async () => {
  await authStorage.setAuthData(user, 'old-token');
  server.answer(signedIn);
  await ssoApi.authenticateAppleId('0012');
  const { method, headers, text } = server.last();
  expect([method, text]).toEqual(['GET', '']);
  expect(headers).toMatchObject({
    authorization: 'sample-referrer-0012',
    'x-authorization': signatureOf(''),
  });
  expect(await authStorage.getAuthToken()).toBe('new-token');
});

test.each([
  ['says no with 500', { status: 500, body: { success: false } }, false],
  ['fails', { status: 500, body: { message: 'Internal error' } }, undefined],
  ['is down', { status: 503, body: { success: false } }, undefined],
])('tells an unknown Apple user from a failure when the service %s', async (_what, answer, success) => {
  server.answer(answer);
  expect((await ssoApi.authenticateAppleId('0012')).data?.data.success).toBe(success);
});

const otp = { email: 'asha@example.in', otp: '1234' };
const savedSignIn = { authData: user, authToken: 'old-token' };
test.each([
  ['a sign-in', () => ssoApi.emailLoginViaOtp(otp), signedIn, { authData: user, authToken: 'new-token' }],
  ['an answer without a token', () => ssoApi.emailLoginViaOtp(otp), { body: signedIn.body }, savedSignIn],
  [
    'an answer that names nobody',
    () => ssoApi.emailLoginViaOtp(otp),
    { body: { success: true }, headers: signedIn.headers },
    savedSignIn,
  ],
  ['a refused sign-in', () => ssoApi.emailLoginViaOtp(otp), { body: { success: false } }, savedSignIn],
  ['a failed sign-in', () => ssoApi.emailLoginViaOtp(otp), { ...signedIn, status: 401 }, savedSignIn],
  ['a request for a code', () => ssoApi.emailGenerateOtp(otp), signedIn, savedSignIn],
  ['the end of an older session', () => ssoApi.logout('older'), { body: { success: true } }, savedSignIn],
])('the stored sign-in after %s', async (_what, call, answer, expected) => {
  await authStorage.setAuthData(user, 'old-token');
  server.answer(answer);
  await call();
  expect(await authStorage.getAuthData()).toEqual(expected);
});

test('resets a forgotten password with a token that signs nobody in', async () => {
  server.answer(signedIn);
  await ssoApi.emailForgotPasswordVerifyOtp(otp);
  expect(await authStorage.getAuthToken()).toBe('');
  await ssoApi.updatePassword({ password: 'Harbour8#' });
  expect(server.last().headers).toMatchObject({ authorization: 'new-token' });
});

test.each([
  [
    'in its own words',
    { status: 401, body: { success: false, message: { text: 'Wrong code' } } },
    'Wrong code',
  ],
  ['in a plain text', { status: 400, body: { success: 0, message: 'Wrong code' } }, 'Wrong code'],
  ['with a body, whatever the status', { status: 429, body: { success: false, message: 'Wait' } }, 'Wait'],
  ['by the status and a text', { status: 409, body: { message: 'Old number' } }, 'Old number'],
  ['by the status alone', { status: 422 }, undefined],
])('the service refuses a code %s', async (_how, answer, words) => {
  server.answer(answer);
  const { data } = await ssoApi.emailLoginViaOtp(otp);
  expect(data?.data.success).toBe(false);
  expect(data?.data.message?.text).toBe(words);
});

test.each([
  ['is down', { status: 503, body: { success: false } }],
  ['fails', { status: 500, body: { success: false } }],
  ['has no time', { status: 429 }],
  ['is busy', { status: 429, body: { success: false } }],
])("doesn't reject a code if the service %s", async (_why, answer) => {
  server.answer(answer);
  expect((await ssoApi.emailLoginViaOtp(otp)).data).toBeUndefined();
});

test("a sign-in fails if it can't be stored on the phone", async () => {
  server.answer(signedIn);
  const writing = vi.spyOn(storage, 'set').mockRejectedValue(new Error('full'));
  const { data, error } = await ssoApi.emailLoginViaOtp(otp);
  writing.mockRestore();
  expect(data).toBeUndefined();
  expect(error).toBeTruthy();
});

test.each([
  ['nothing', null],
  ['a broken record', '{"authData":'],
  ['a record without a user', '{"authToken":""}'],
])('%s stored means a guest', async (_what, text) => {
  if (text) localStorage.setItem('AUTH_DATA_STORAGE_KEY', text);
  expect([await authStorage.getAuthToken(), await authStorage.getClientID()]).toEqual(['', '']);
});

const purchase = {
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
  ['a code', 'Otp', { body: { data: flatSuccess } }, success, 'new-token'],
  ['a password', 'Password', { body: flatSuccess }, success, 'new-token'],
  [
    'a wrong code',
    'Otp',
    { body: { data: { success: false, message: { text: 'Wrong code' } } } },
    refusal,
    '',
  ],
  [
    'a code that is refused by the status',
    'Otp',
    { status: 400, body: { message: 'Wrong code' } },
    refusal,
    '',
  ],
  ['a wrong password', 'Password', { status: 401, body: { success: 0, message: 'Wrong code' } }, refusal, ''],
  ['no network', 'Otp', { drop: true }, undefined, ''],
  ['a server that is down', 'Otp', { status: 503, body: { success: false } }, undefined, ''],
  ['an answer without a user', 'Password', { body: { success: true } }, undefined, ''],
  [
    'an answer that names nobody',
    'Password',
    { body: { ...flatSuccess, data: { name: 'Asha' } } },
    undefined,
    '',
  ],
  ['an answer that is not JSON', 'Otp', { body: 'busy' }, undefined, ''],
] as const)(
  "signing in to a store purchase's account with %s",
  async (_what, way, answer, expected, token) => {
    server.answer(answer);
    server.heard.length = 0;
    const result =
      way === 'Otp'
        ? await corvidApi.mobileLoginViaOtpDummy({ ...purchase, otp: '1234' })
        : await corvidApi.mobileLoginViaPasswordDummy({ ...purchase, password: 'p' });
    const [asked] = server.heard;
    expect(asked.url).toBe(`/content/v2.1/mobile/user/via${way}`);
    expect(asked.headers).toMatchObject({ 'x-client': '1016' });
    expect(asked.headers).not.toHaveProperty('authorization');
    expect(result.data).toEqual(expected);
    expect(await authStorage.getAuthToken()).toBe(token);
  },
);

test("keeps the server's message when signing in to a store purchase's account fails", async () => {
  server.answer({ status: 500, body: { message: { text: 'Wrong password' } } });
  const { data, error } = await corvidApi.mobileLoginViaPasswordDummy({ ...purchase, password: 'p' });
  expect([data, refusalMessage(error)]).toEqual([undefined, 'Wrong password']);
});
