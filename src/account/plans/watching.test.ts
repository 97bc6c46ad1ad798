import { expect, test } from 'vitest';
import type { SportsRecord, SubscriptionPlan, TitleRecord, UserSubscription } from '@/constants/records';
import { SPORTS_PARTNER_PROVIDER_ID } from '@/utils/knownServices';
import { hasFailedToRenew } from './isLive';
import { activePlan, canOfferPlans, planIncludes, waysOnCard, waysToWatch } from './watching';

const NOW = Date.parse('2026-03-10T12:00:00Z');
const HOUR = 3_600_000;
const at = (hours: number) => new Date(NOW + hours * HOUR).toISOString();

const zee = { _id: 'z', name: 'ZEE5' };
const sony = { _id: SPORTS_PARTNER_PROVIDER_ID, name: 'SonyLIV' };
const docu = { _id: 'd', name: 'DocuBay' };
const shorts = { _id: 's', name: 'ShortsTV' };
const lumora = { _id: 'l', name: 'Lumora' };
const youTube = { provider: { _id: 'y', name: 'YouTube' } };

const onSale = (plan_code: string, price: number, providers: SubscriptionPlan['providers']) => ({
  ...{ plan_code, providers, free_plan: price === 0 },
  plan_discount: { price_after_discount: price },
});
const CATALOGUE: SubscriptionPlan[] = [
  onSale('free', 0, [shorts]),
  onSale('mini', 349, [zee]),
  onSale('plus', 799, [zee, docu]),
  onSale('stadium', 999, [sony]),
  onSale('max', 1799, [sony, zee, docu, shorts]),
];
const own = (plan_code: string, more: UserSubscription = {}): UserSubscription[] =>
  [{ plan_code, status: 'live', expiry: at(240), ...more }].map((plan) => ({
    providers: CATALOGUE.find((each) => each.plan_code === plan_code)?.providers,
    ...plan,
  }));

test.each<[string, UserSubscription, boolean]>([
  ['a live plan', { status: 'live', expiry: at(240) }, true],
  ['a live plan whose renewal is booked late', { status: 'live', expiry: at(-2) }, true],
  ['a plan that does not renew', { status: 'non_renewing', expiry: at(1) }, true],
  ['the same when it has expired', { status: 'non_renewing', expiry: at(-1) }, false],
  ['a plan that has ended before its date', { status: 'cancelled', expiry: at(240) }, false],
])('tells whether a plan is active: %s', (_plan, plan, isGood) =>
  expect(activePlan([plan], NOW)).toBe(isGood ? plan : undefined),
);

test.each<[string, UserSubscription, serverTime: number, boolean]>([
  ['days after its end', { status: 'live', expiry: at(-80) }, NOW, true],
  ['that is booked a day late', { status: 'live', expiry: at(-30) }, NOW, false],
  ['when the server does not say what time it is', { status: 'live', expiry: at(-80) }, NaN, false],
  ['of a plan without an end', { status: 'live' }, NOW, false],
  ['that nobody wants', { status: 'non_renewing', expiry: at(-80) }, NOW, false],
])('tells whether a renewal %s has failed: %#', (_renewal, plan, serverTime, hasFailed) =>
  expect(hasFailedToRenew(plan, serverTime)).toBe(hasFailed),
);

const title = (...services: SportsRecord['where_to_watch'] & object): TitleRecord => ({
  content_type: 'movie',
  where_to_watch: services,
});
const partner = (provider: typeof zee) => ({ provider, partner_title_id: 'p' });
const onZee = title({ provider: lumora }, partner(zee));
const onSony = title(partner(sony));
const onBoth = title(partner(shorts), partner(docu), partner(sony));
const match = (...services: (typeof zee)[]): SportsRecord => ({
  content_type: 'sport',
  where_to_watch: services.map((provider) => ({ provider })),
});
const cup = (shown: SportsRecord): SportsRecord => ({ ...match(lumora), matches: [shown] });
const closed = (provider: typeof zee) => ({ provider: { ...provider, status: false } });

test.each<[string, UserSubscription[], TitleRecord | SportsRecord, string | undefined, string | 'in plan']>([
  ['a visitor', [], onZee, 'ZEE5', 'mini plus max'],
  ['a free pack without the service', own('free'), onZee, 'ZEE5', 'mini plus max'],
  ['a small plan with the service', own('mini'), onZee, 'ZEE5', 'in plan'],
  ['a small plan without it', own('mini'), onSony, 'SonyLIV', 'stadium max'],
  ['the biggest plan', own('max'), onSony, 'SonyLIV', 'in plan'],
  ['a cancelled plan', own('max', { status: 'cancelled' }), onSony, 'SonyLIV', 'stadium max'],
  [
    'a plan that has run out',
    own('mini', { status: 'non_renewing', expiry: at(-1) }),
    onZee,
    'ZEE5',
    'mini plus max',
  ],
  [
    'a plan that writes the service otherwise',
    own('x', { providers: [{ name: 'zee5' }] }),
    onZee,
    'ZEE5',
    'in plan',
  ],
  ['a plan that was sold with less', own('mini', { providers: [shorts] }), onZee, 'ZEE5', 'plus max'],
  ['a visitor, of two services', [], onBoth, 'ShortsTV', 'plus stadium max'],
  ['a plan with the second of them', own('plus'), onBoth, 'DocuBay', 'in plan'],
  ['a title on no partner', own('max'), title({ provider: lumora }), undefined, ''],

  ['a visitor at a match', [], match(sony), 'SonyLIV', 'stadium max'],
  ['a small plan at a match', own('mini'), match(sony), 'SonyLIV', 'stadium max'],
  ['a plan with sports at a match', own('stadium'), match(sony), 'SonyLIV', 'in plan'],
  ['a plan with the service of a match, but without sports', own('mini'), match(zee), 'ZEE5', 'max'],
  ['a plan with sports, but without the service of a match', own('stadium'), match(zee), 'ZEE5', 'max'],
  [
    'a match whose first partner no plan brings',
    [],
    match({ _id: 'f', name: 'Fuse+' }, sony),
    'SonyLIV',
    'stadium max',
  ],
  ['a small plan at a tournament', own('mini'), cup(match(zee)), 'ZEE5', 'max'],
  ['a tournament without matches', [], { ...match(sony), matches: [] }, undefined, ''],
  [
    'a match with an empty list of matches',
    [],
    { ...match(sony), tournament_name: 'Cup', matches: [] },
    'SonyLIV',
    'stadium max',
  ],
])('finds the service and the plans to buy for %s', (_case, plans, event, service, plansToBuy) => {
  const ways = waysToWatch(event, plans, CATALOGUE, NOW);
  expect(ways.showing?.provider?.name).toBe(service);
  expect(ways.isInPlan ? 'in plan' : ways.plansToBuy.map(({ plan_code }) => plan_code).join(' ')).toBe(
    plansToBuy,
  );
});

test.each<[string, TitleRecord, boolean]>([
  ['that plans play', onZee, true],
  ['whose record does not tell', title({ provider: zee }), false],
  ['that YouTube shows free', title(partner(zee), { ...youTube, subscription_type: 'free' }), false],
  ['that a partner itself shows free', title({ ...partner(zee), subscription_type: 'free' }), false],
])('a card sells plans for a title %s: %s', (_which, shown, isSold) =>
  expect(canOfferPlans(shown, NOW)).toBe(isSold),
);

test('plays a service that is no longer sold for users who have it in their plan', () => {
  for (const event of [
    title({ ...partner(zee), ...closed(zee) }),
    { ...match(), where_to_watch: [closed(zee)] },
  ]) {
    expect(waysToWatch(event, own('max'), CATALOGUE, NOW)).toMatchObject({ isInPlan: true, plansToBuy: [] });
    expect(waysOnCard(event, own('max'), CATALOGUE, NOW).isInPlan).toBe(true);
    expect(canOfferPlans(event, NOW)).toBe(false);
  }
});

test('sells and plays a service as soon as a plan includes it', () => {
  const novel = { _id: 'n', name: 'Novel TV' };
  const catalogue = [...CATALOGUE, onSale('new', 1999, [sony, novel])];
  for (const event of [title(partner(novel)), match(novel)]) {
    expect(waysToWatch(event, [], CATALOGUE, NOW).showing).toBeUndefined();
    const { plansToBuy } = waysToWatch(event, [], catalogue, NOW);
    expect(plansToBuy.map(({ plan_code }) => plan_code)).toEqual(['new']);
    expect(waysToWatch(event, own('new', { providers: [sony, novel] }), [], NOW).isInPlan).toBe(true);
  }
});

const coming = { available_from: at(24 * 21) };

test.each<[string, TitleRecord | SportsRecord, { plays: string; onCard?: string }]>([
  ['a title on a partner', onZee, { plays: 'mini plus max', onCard: 'ZEE5' }],
  ['one that the partner cannot play here', title({ provider: zee }), { plays: '', onCard: 'ZEE5' }],
  [
    'one that comes to it in three weeks',
    title({ ...partner(zee), ...coming }),
    { plays: '', onCard: 'ZEE5' },
  ],
  ['one that is not out', { ...onZee, release_date: at(24) }, { plays: '', onCard: 'ZEE5' }],
  [
    'a series whose next season has a date',
    { ...onZee, release_date: at(24), episodes: [{ air_date: at(-24) }, { air_date: at(24) }] },
    { plays: 'mini plus max', onCard: 'ZEE5' },
  ],
  [
    'a series to come',
    { ...onZee, release_date: at(24), episodes: [{ air_date: at(24) }] },
    { plays: '', onCard: 'ZEE5' },
  ],
  [
    'one that its partner has already, whatever its date',
    { ...title({ ...partner(zee), available_from: at(-1) }), release_date: at(24) },
    { plays: 'mini plus max', onCard: 'ZEE5' },
  ],
  [
    'one that has come to it',
    { ...title({ ...partner(zee), available_from: at(-1) }), release_date: at(-24) },
    { plays: 'mini plus max', onCard: 'ZEE5' },
  ],
  ['one whose service has closed', title({ ...partner(zee), ...closed(zee) }), { plays: '' }],
  [
    'one with another that is open',
    title({ ...partner(zee), ...closed(zee) }, partner(sony)),
    { plays: 'stadium max', onCard: 'SonyLIV' },
  ],
  [
    'a match to come',
    { ...match(sony), event_schedule_start_date: at(24) },
    { plays: 'stadium max', onCard: 'SonyLIV' },
  ],
  ['a match whose service has closed', { ...match(), where_to_watch: [closed(sony)] }, { plays: '' }],
  ['a tournament whose service has closed', cup({ where_to_watch: [closed(sony)] }), { plays: '' }],
])('%s is sold only with plans that play it now', (_what, event, expected) => {
  const codes = CATALOGUE.filter((plan) => !plan.free_plan && planIncludes(plan, event, NOW)).map(
    ({ plan_code }) => plan_code,
  );
  expect(codes.join(' ')).toBe(expected.plays);
  const { showing, plansToBuy } = waysToWatch(event, [], CATALOGUE, NOW);
  expect(plansToBuy.map(({ plan_code }) => plan_code).join(' ')).toBe(expected.plays);
  expect(!!showing).toBe(!!expected.plays);
  expect(waysOnCard(event, [], CATALOGUE, NOW).showing?.provider?.name).toBe(expected.onCard);
});
