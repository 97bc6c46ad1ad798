import { beforeEach, describe, expect, test, vi } from 'vitest';
import { HttpError } from '@/api/httpRequest';
import { storage } from '@/platform/storage';
import { reportSignInAndCheckIfNew, reportSignIn, reportSignInWithRetry } from './signInReport';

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

describe.each(RESULTS)('if the server %s', (_case, isReceived, result) => {
  beforeEach(() => void saveAuthData.mockResolvedValue(result));

  test(`counts the sign-in as ${isReceived ? 'reported' : 'unreported'}`, async () =>
    expect(await reportSignIn(session)).toBe(isReceived));

  // None of these responses say that the user has saved preferences.
  test(`treats the account as ${isReceived ? 'new' : 'existing'}`, async () =>
    expect(await reportSignInAndCheckIfNew()).toBe(isReceived));

  test(`${isReceived ? 'stops' : 'keeps'} retrying`, async () => {
    await reportSignInWithRetry(session);
    const [retriedTask] = retryUnlessUserChanged.mock.lastCall!;
    expect(await retriedTask()).toBe(isReceived);
    await vi.waitFor(async () => expect(await storage.get('sessionToOpen')).toBe(isReceived ? null : 'asha'));
  });
});
