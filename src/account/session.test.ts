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

test.each([
  ['accepts it', { data: createResponse(200, { data: {} }) }, true],
  ['accepts it without a body', createFailure(200), true],
  ['refuses it', createFailure(403), true],
  ['is too busy', createFailure(429), false],
  ['is down', createFailure(503), false],
  ["can't be reached", createFailure(), false],
])(
  "retries the report of a sign-in, and assumes an existing account, only if it wasn't received: the server %s",
  async (_case, result, isReported) => {
    saveAuthData.mockResolvedValue(result);
    const session = { clientId: 'asha', token: 'token' };
    expect(await reportSignIn(session)).toBe(isReported);
    // None of these responses say that the user has saved preferences.
    expect(await checkIfAccountMayBeNew()).toBe(isReported);

    await reportSignInWithRetry(session);
    const [retriedTask] = retryUnlessUserChanged.mock.lastCall!;
    expect(await retriedTask()).toBe(isReported);
    await vi.waitFor(async () => expect(await storage.get('sessionToOpen')).toBe(isReported ? null : 'asha'));
  },
);
