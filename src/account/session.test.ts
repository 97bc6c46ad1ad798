import { expect, test, vi } from 'vitest';
import { HttpError } from '@/api/plainRequest';
import { storage } from '@/platform/storage';
import { checkIfAccountMayBeNew, reportSignIn, reportSignInWithRetry } from './session';

const saveAuthData = vi.hoisted(() => vi.fn());
vi.mock('@/api/corvidApi', () => ({ corvidApi: { saveAuthData } }));
const retryUnlessUserChanged = vi.hoisted(() => vi.fn());
vi.mock('./retryUnlessUserChanged', () => ({ retryUnlessUserChanged }));

const createResponse = (status: number, data: object = {}) => ({ status, data, headers: {} });
const createFailure = (status?: number) => ({
  syserror: new HttpError('failed', status === undefined ? undefined : createResponse(status)),
});

const session = { clientId: 'asha', token: 'token' };

const RESULTS = [
  ['accepts the report', true, { data: createResponse(200, { data: {} }) }],
  ['accepts the report, but sends no body', true, createFailure(200)],
  ['refuses the report', true, createFailure(403)],
  ['is too busy', false, createFailure(429)],
  ['is down', false, createFailure(503)],
  ["can't be reached", false, createFailure()],
] as const;

test.each(RESULTS)(
  'if the server %s, the sign-in counts as reported: %s',
  async (_case, isReceived, result) => {
    saveAuthData.mockResolvedValue(result);
    expect(await reportSignIn(session)).toBe(isReceived);
  },
);

// None of these responses say that the user has saved preferences.
test.each(RESULTS)('if the server %s, the account may be new: %s', async (_case, mayBeNew, result) => {
  saveAuthData.mockResolvedValue(result);
  expect(await checkIfAccountMayBeNew()).toBe(mayBeNew);
});

test.each(RESULTS)('if the server %s, the app stops retrying: %s', async (_case, isReceived, result) => {
  saveAuthData.mockResolvedValue(result);
  await reportSignInWithRetry(session);
  const [retriedTask] = retryUnlessUserChanged.mock.lastCall!;
  expect(await retriedTask()).toBe(isReceived);
  await vi.waitFor(async () => expect(await storage.get('sessionToOpen')).toBe(isReceived ? null : 'asha'));
});
