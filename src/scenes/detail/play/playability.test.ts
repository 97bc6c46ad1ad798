import { expect, test } from 'vitest';
import type { SubscriptionPlan, TitleRecord, UserSubscription } from '@/constants/records';
import { shouldPrefetchStream, resolvePlayability, type PlanContext } from './playability';
import { isPlanUnavailable, getPlayOffer } from './playOffer';

const NOW = Date.parse('2026-03-10T12:00:00Z');
const HOUR = 60 * 60 * 1000;
const PAST = new Date(NOW - HOUR).toISOString();
const service = { _id: 'z', name: 'ZEE5' };
const otherService = { _id: 'o', name: 'ShortsTV' };
const title: TitleRecord = {
  content_type: 'movie',
  where_to_watch: [{ provider: { _id: 'l', name: 'Lumora' } }, { provider: service, partner_title_id: 'p' }],
};

const createPlan = (plan_code: string, price: number, changes: SubscriptionPlan = {}): SubscriptionPlan => ({
  plan_code,
  plan_discount: { price_after_discount: price },
  providers: [{ ...service, name: 'zee5' }],
  ...changes,
});
const createSubscription = (changes: UserSubscription = {}): UserSubscription => ({
  plan_code: 'plus',
  status: 'live',
  price: 499,
  expiry: new Date(NOW + HOUR).toISOString(),
  providers: [service],
  ...changes,
});
const planWithoutService = createSubscription({ providers: [otherService] });
const freePack = { plan_code: 'strimzo_one', price: 0 };

const createContext = (changes: Partial<PlanContext> = {}): PlanContext => ({
  isGuestAccount: false,
  plans: [],
  plansOnSale: [createPlan('free', 0, { free_plan: true }), createPlan('a', 499), createPlan('b', 299)],
  ...changes,
});

/** Returns what the Play button offers once the partner has responded. */
function getOffer(context: PlanContext) {
  const playability = resolvePlayability(title, context, NOW);
  const needsSignIn = playability.needsSignIn ?? false;
  return getPlayOffer({ ...playability, needsSignIn });
}

test.each([
  ['no plan', createContext(), 'subscribe'],
  ['a plan that includes the service', createContext({ plans: [createSubscription()] }), 'play'],
  [
    'a plan whose renewal is delayed',
    createContext({ plans: [createSubscription({ expiry: PAST })] }),
    'play',
  ],
  [
    'a plan that ends today',
    createContext({ plans: [createSubscription({ status: 'non_renewing' })] }),
    'play',
  ],
  [
    'an expired plan',
    createContext({ plans: [createSubscription({ status: 'non_renewing', expiry: PAST })] }),
    'subscribe',
  ],
  ['a paid plan without the service', createContext({ plans: [planWithoutService] }), 'upgrade'],
  ['a free pack that includes the service', createContext({ plans: [createSubscription(freePack)] }), 'play'],
  [
    'a free pack without the service',
    createContext({ plans: [createSubscription({ ...freePack, providers: [otherService] })] }),
    'subscribe',
  ],
  ['a cancelled plan', createContext({ plans: [createSubscription({ status: 'cancelled' })] }), 'subscribe'],
])('the Play button offers $2 to users with %s', (_case, context, offer) =>
  expect(getOffer(context)).toBe(offer),
);

test('the Play button offers nothing to users without a plan if none is on sale', () =>
  expect(getOffer(createContext({ plansOnSale: [] }))).toBeUndefined());

test('disables offers only for plans that cost exactly 350', () => {
  const disabledPrices = [349, 350, 351].filter((price) => isPlanUnavailable(createPlan('a', price)));
  expect(disabledPrices).toEqual([350]);
});

test('shows no Play button for a title that no plan includes', () => {
  const otherTitle = { where_to_watch: [{ provider: otherService }] };
  expect(resolvePlayability(otherTitle, createContext({ plans: [createSubscription()] }), NOW)).toMatchObject(
    {
      plansToBuy: null,
      needsSignIn: null,
    },
  );
});

test.each([
  ['a plan that includes the service', createContext({ plans: [createSubscription()] })],
  [
    'a guest account and a plan without the service',
    createContext({ isGuestAccount: true, plans: [planWithoutService] }),
  ],
])('prefetches the stream for users with %s', (_case, context) =>
  expect(shouldPrefetchStream(context, title)).toBe(true),
);

test.each([
  ['a plan without the service', createContext({ plans: [planWithoutService] })],
  [
    'a guest account and a cancelled plan',
    createContext({ isGuestAccount: true, plans: [createSubscription({ status: 'cancelled' })] }),
  ],
])("doesn't prefetch the stream for users with %s", (_case, context) =>
  expect(shouldPrefetchStream(context, title)).toBe(false),
);
