import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { SECOND } from '@/utils/dates';

vi.mock('@react-navigation/native', () => ({}));
const { verifyDeleteAccountOtp } = await import('../accountDeletion');
const { claimFreePack } = await import('./freePack');
const { store } = await import('@/store/store');

const PACK = { plan_code: 'strimzo_one', name: 'One', status: 'live' };

/** A server that responds after `respondsIn` seconds, and activates the pack `activatesIn` seconds after that. */
function startServer(createResponse: () => Response, { respondsIn = 0, activatesIn = Infinity }) {
  let activatedAt = Infinity;
  vi.stubGlobal('fetch', async (url: string, { signal }: RequestInit) => {
    if (url.includes('getusersubscription'))
      return Response.json({ plans: Date.now() < activatedAt ? [] : [{ ...PACK }] });
    activatedAt = Date.now() + (respondsIn + activatesIn) * SECOND;
    return new Promise<Response>((resolve, reject) => {
      signal!.addEventListener('abort', () => reject(signal!.reason));
      setTimeout(() => resolve(createResponse()), respondsIn * SECOND);
    });
  });
}

async function waitFor<Value>(promise: Promise<Value>): Promise<Value> {
  await vi.advanceTimersByTimeAsync(80 * SECOND);
  return promise;
}

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const accept = () => new Response('OK');
const refuse = () => Response.json({ success: false, message: 'Taken' });

test.each([
  [
    'responds in plain text after 12 seconds',
    accept,
    { respondsIn: 12, activatesIn: 0 },
    ['strimzo_one'],
    undefined,
  ],
  ['activates it seconds later', accept, { activatesIn: 4 }, ['strimzo_one'], undefined],
  ['activates it after the app has stopped waiting', accept, { activatesIn: 40 }, [], undefined],
  [
    'activates it, but responds too late',
    accept,
    { respondsIn: 31, activatesIn: -31 },
    ['strimzo_one'],
    undefined,
  ],
  ['refuses in the body of a success', refuse, {}, [], /^Taken$/],
] as const)('claims the free pack: the server %s', async (_case, createResponse, delays, plans, refusal) => {
  startServer(createResponse, delays);
  const outcome = await waitFor(claimFreePack({ headers: {} }, { name: 'One on sale' }));
  const userPlans = outcome!.plans.filter(({ name }) => name !== 'One on sale');
  expect(userPlans.map(({ plan_code }) => plan_code)).toEqual(plans);
  if (refusal) expect(outcome!.refusal).toMatch(refusal);
  else expect(outcome!.refusal).toBeUndefined();
  expect(store.getState().userProfileReducer.userInfo.isPremiumUser).toBe(!refusal);
});

test('waits 12 seconds for an account to be deleted', async () => {
  startServer(accept, { respondsIn: 12 });
  expect(await waitFor(verifyDeleteAccountOtp('123456', {}))).toMatchObject({ status: 200 });
});
