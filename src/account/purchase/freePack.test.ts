import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { SECOND } from '@/utils/dates';

vi.mock('@react-navigation/native', () => ({}));
const { claimFreePack } = await import('./freePack');
const { store } = await import('@/store/store');

const PACK = { plan_code: 'strimzo_one', name: 'One', status: 'live' };

/** Starts a server that responds and activates the pack this many seconds after the request. */
function startServer(createResponse: () => Response, { respondsIn = 0, activatesIn = Infinity }) {
  let activatedAt = Infinity;
  vi.stubGlobal('fetch', async (url: string, { signal }: RequestInit) => {
    if (url.includes('getusersubscription'))
      return Response.json({ plans: Date.now() < activatedAt ? [] : [{ ...PACK }] });
    activatedAt = Date.now() + activatesIn * SECOND;
    return new Promise<Response>((resolve, reject) => {
      signal!.addEventListener('abort', () => reject(signal!.reason));
      setTimeout(() => resolve(createResponse()), respondsIn * SECOND);
    });
  });
}

async function advanceTimeAndAwait<Value>(promise: Promise<Value>): Promise<Value> {
  await vi.advanceTimersByTimeAsync(80 * SECOND);
  return promise;
}

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const isPremiumUser = () => store.getState().userProfileReducer.userInfo.isPremiumUser;

test.each([
  ['responds after 12 seconds', { respondsIn: 12, activatesIn: 12 }, ['strimzo_one']],
  ['activates the pack a few seconds after its response', { activatesIn: 4 }, ['strimzo_one']],
  ['activates the pack after the app stops waiting', { activatesIn: 40 }, []],
  ['activates the pack at once, but responds too late', { respondsIn: 31, activatesIn: 0 }, ['strimzo_one']],
] as const)('claims the free pack if the server %s', async (_case, delays, planCodes) => {
  startServer(() => new Response('OK'), delays);
  const outcome = await advanceTimeAndAwait(claimFreePack({ headers: {} }, { name: 'One on sale' }));
  const userPlans = outcome!.plans.filter(({ name }) => name !== 'One on sale');
  expect(userPlans.map(({ plan_code }) => plan_code)).toEqual(planCodes);
  expect(outcome!.refusalMessage).toBeUndefined();
  expect(isPremiumUser()).toBe(true);
});

test('recognises a refusal, even with status 200', async () => {
  startServer(() => Response.json({ success: false, message: 'Taken' }), {});
  expect(await advanceTimeAndAwait(claimFreePack({ headers: {} }))).toEqual({
    plans: [],
    refusalMessage: 'Taken',
  });
  expect(isPremiumUser()).toBe(false);
});
