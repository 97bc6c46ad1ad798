import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { SECOND } from '@/utils/dates';

vi.mock('@react-navigation/native', () => ({}));
const { verifyDeleteAccountOtp } = await import('../accountDeletion');
const { claimFreePack } = await import('./freePack');
const { store } = await import('@/store/store');

const PACK = { plan_code: 'strimzo_one', name: 'One', status: 'live' };

/** A server that answers after `answersIn` seconds, and books the pack `booksIn` seconds after that. */
function startServer(answer: () => Response, { answersIn = 0, booksIn = Infinity }) {
  let bookedAt = Infinity;
  vi.stubGlobal('fetch', async (url: string, { signal }: RequestInit) => {
    if (url.includes('getusersubscription'))
      return Response.json({ plans: Date.now() < bookedAt ? [] : [{ ...PACK }] });
    bookedAt = Date.now() + (answersIn + booksIn) * SECOND;
    return new Promise<Response>((resolve, reject) => {
      signal!.addEventListener('abort', () => reject(signal!.reason));
      setTimeout(() => resolve(answer()), answersIn * SECOND);
    });
  });
}

async function eventually<Value>(outcome: Promise<Value>): Promise<Value> {
  await vi.advanceTimersByTimeAsync(80 * SECOND);
  return outcome;
}

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const done = () => new Response('OK');
const refused = () => Response.json({ success: false, message: 'Taken' });

test.each([
  ['in plain words, after 12 seconds', done, { answersIn: 12, booksIn: 0 }, ['strimzo_one'], undefined],
  ['and books it seconds later', done, { booksIn: 4 }, ['strimzo_one'], undefined],
  ['and books it when nobody waits any more', done, { booksIn: 40 }, [], undefined],
  ['too late, but books it', done, { answersIn: 31, booksIn: -31 }, ['strimzo_one'], undefined],
  ['not, as its body says', refused, {}, [], /^Taken$/],
] as const)('a server gives the free pack %s', async (_how, answer, times, plans, refusal) => {
  startServer(answer, times);
  const outcome = await eventually(claimFreePack({ headers: {} }, { name: 'One on sale' }));
  const known = outcome!.plans.filter(({ name }) => name !== 'One on sale');
  expect(known.map(({ plan_code }) => plan_code)).toEqual(plans);
  if (refusal) expect(outcome!.refusal).toMatch(refusal);
  else expect(outcome!.refusal).toBeUndefined();
  expect(store.getState().userProfileReducer.userInfo.isPremiumUser).toBe(!refusal);
});

test('waits 12 seconds for an account to be deleted', async () => {
  startServer(done, { answersIn: 12 });
  expect(await eventually(verifyDeleteAccountOtp('123456', {}))).toMatchObject({ status: 200 });
});
