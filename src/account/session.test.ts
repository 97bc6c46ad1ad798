import { expect, test, vi } from 'vitest';
import { HttpError } from '@/api/plainRequest';
import { storage } from '@/platform/storage';
import { hasNoSavedPreferences, openSession, openSessionWithRetry } from './session';

const saveAuthData = vi.hoisted(() => vi.fn());
vi.mock('@/api/corvidApi', () => ({ corvidApi: { saveAuthData } }));
const retryUntilDone = vi.hoisted(() => vi.fn());
vi.mock('./retryUntilDone', () => ({ retryUntilDone }));

const response = (status: number, data: object = {}) => ({ status, data, headers: {} });
const failure = (status?: number) => ({
  syserror: new HttpError('failed', status === undefined ? undefined : response(status)),
});

test.each([
  ['accepts it', { data: response(200, { data: {} }) }, true],
  ['accepts it without a body', failure(200), true],
  ['refuses it', failure(403), true],
  ['is too busy', failure(429), false],
  ['is down', failure(503), false],
  ["can't be reached", failure(), false],
])('reports a sign-in until it was received: the server %s', async (_case, result, isReported) => {
  saveAuthData.mockResolvedValue(result);
  const session = { clientId: 'asha', token: 'token' };
  expect(await openSession(session)).toBe(isReported);
  // None of these responses include preferences.
  expect(await hasNoSavedPreferences()).toBe(isReported);

  await openSessionWithRetry(session);
  const [retriedTask] = retryUntilDone.mock.lastCall!;
  expect(await retriedTask()).toBe(isReported);
  await vi.waitFor(async () => expect(await storage.get('sessionToOpen')).toBe(isReported ? null : 'asha'));
});
