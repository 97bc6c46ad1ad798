import { expect, test, vi } from 'vitest';
import { HttpError } from '@/api/plainRequest';
import { storage } from '@/platform/storage';
import { hasNoChoices, openSession, openSessionWithRetry } from './session';

const saveAuthData = vi.hoisted(() => vi.fn());
vi.mock('@/api/corvidApi', () => ({ corvidApi: { saveAuthData } }));
const retryUntilDone = vi.hoisted(() => vi.fn());
vi.mock('./retryUntilDone', () => ({ retryUntilDone }));

const answer = (status: number, data: object = {}) => ({ status, data, headers: {} });
const failure = (status?: number) => ({
  syserror: new HttpError('failed', status === undefined ? undefined : answer(status)),
});

test.each([
  ['agrees', { data: answer(200, { data: {} }) }, true],
  ['agrees without a word', failure(200), true],
  ['refuses for good', failure(403), true],
  ['has no time', failure(429), false],
  ['is down', failure(503), false],
  ['cannot be reached', failure(), false],
])('reports a sign-in to a server that %s', async (_what, result, hasHeard) => {
  saveAuthData.mockResolvedValue(result);
  const session = { clientId: 'asha', token: 'token' };
  expect(await openSession(session)).toBe(hasHeard);
  // None of these answers include preferences.
  expect(await hasNoChoices()).toBe(hasHeard);

  await openSessionWithRetry(session);
  const [ask] = retryUntilDone.mock.lastCall!;
  expect(await ask()).toBe(hasHeard);
  await vi.waitFor(async () => expect(await storage.get('sessionToOpen')).toBe(hasHeard ? null : 'asha'));
});
