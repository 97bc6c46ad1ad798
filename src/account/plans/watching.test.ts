import { expect, test } from 'vitest';
import type { SportsRecord, SubscriptionPlan, TitleRecord, UserSubscription } from '@/constants/records';
import { SPORTS_PARTNER_PROVIDER_ID } from '@/utils/knownServices';
import { hasFailedToRenew } from './planStatus';
import {
  findActivePlan,
  canOfferPlans,
  planIncludes,
  findCardPlanCoverage,
  findPlanCoverage,
} from './watching';

const NOW = Date.parse('2026-03-10T12:00:00Z');
const HOUR = 3_600_000;
const hoursFromNow = (hours: number) => new Date(NOW + hours * HOUR).toISOString();

const zee = { _id: 'z', name: 'ZEE5' };
const sony = { _id: SPORTS_PARTNER_PROVIDER_ID, name: 'SonyLIV' };
const docu = { _id: 'd', name: 'DocuBay' };
const shorts = { _id: 's', name: 'ShortsTV' };
const lumora = { _id: 'l', name: 'Lumora' };
const youTube = { provider: { _id: 'y', name: 'YouTube' } };

const createPlanOnSale = (plan_code: string, price: number, providers: SubscriptionPlan['providers']) => ({
  ...{ plan_code, providers, free_plan: price === 0 },
  plan_discount: { price_after_discount: price },
});
const CATALOGUE: SubscriptionPlan[] = [
  createPlanOnSale('free', 0, [shorts]),
  createPlanOnSale('mini', 349, [zee]),
  createPlanOnSale('plus', 799, [zee, docu]),
  createPlanOnSale('stadium', 999, [sony]),
  createPlanOnSale('max', 1799, [sony, zee, docu, shorts]),
];
const createUserPlans = (plan_code: string, changes: UserSubscription = {}): UserSubscription[] =>
  [{ plan_code, status: 'live', expiry: hoursFromNow(240), ...changes }].map((plan) => ({
    providers: CATALOGUE.find((planOnSale) => planOnSale.plan_code === plan_code)?.providers,
    ...plan,
  }));

test.each<[string, UserSubscription, boolean]>([
  ['a live plan', { status: 'live', expiry: hoursFromNow(240) }, true],
  ['a live plan whose renewal is late', { status: 'live', expiry: hoursFromNow(-2) }, true],
  ["a plan that won't renew", { status: 'non_renewing', expiry: hoursFromNow(1) }, true],
  ["an expired plan that wasn't renewed", { status: 'non_renewing', expiry: hoursFromNow(-1) }, false],
  [
    'a plan that was cancelled before its expiry date',
    { status: 'cancelled', expiry: hoursFromNow(240) },
    false,
  ],
])('recognises an active plan: %s', (_plan, plan, isActive) =>
  expect(findActivePlan([plan], NOW)).toBe(isActive ? plan : undefined),
);

test.each<[string, UserSubscription, serverTime: number, boolean]>([
  ['three days overdue', { status: 'live', expiry: hoursFromNow(-80) }, NOW, true],
  ['a day overdue', { status: 'live', expiry: hoursFromNow(-30) }, NOW, false],
  ['that is overdue, if the server sends no date', { status: 'live', expiry: hoursFromNow(-80) }, NaN, false],
  ['without an expiry date', { status: 'live' }, NOW, false],
  ['that the user has cancelled', { status: 'non_renewing', expiry: hoursFromNow(-80) }, NOW, false],
])('recognises a failed renewal: a plan %s', (_renewal, plan, serverTime, hasFailed) =>
  expect(hasFailedToRenew(plan, serverTime)).toBe(hasFailed),
);

const createTitle = (...services: SportsRecord['where_to_watch'] & object): TitleRecord => ({
  content_type: 'movie',
  where_to_watch: services,
});
const createPartnerOption = (provider: typeof zee) => ({ provider, partner_title_id: 'p' });
const onZee = createTitle({ provider: lumora }, createPartnerOption(zee));
const onSony = createTitle(createPartnerOption(sony));
const onBoth = createTitle(createPartnerOption(shorts), createPartnerOption(docu), createPartnerOption(sony));
const createMatch = (...services: (typeof zee)[]): SportsRecord => ({
  content_type: 'sport',
  where_to_watch: services.map((provider) => ({ provider })),
});
const createTournament = (firstMatch: SportsRecord): SportsRecord => ({
  ...createMatch(lumora),
  matches: [firstMatch],
});
const createDiscontinuedOption = (provider: typeof zee) => ({ provider: { ...provider, status: false } });

test.each<[string, UserSubscription[], TitleRecord | SportsRecord, string | undefined, string | 'in plan']>([
  ['a visitor', [], onZee, 'ZEE5', 'mini plus max'],
  ['a free pack without the service', createUserPlans('free'), onZee, 'ZEE5', 'mini plus max'],
  ['a small plan with the service', createUserPlans('mini'), onZee, 'ZEE5', 'in plan'],
  ['a small plan without the service', createUserPlans('mini'), onSony, 'SonyLIV', 'stadium max'],
  ['the biggest plan', createUserPlans('max'), onSony, 'SonyLIV', 'in plan'],
  ['a cancelled plan', createUserPlans('max', { status: 'cancelled' }), onSony, 'SonyLIV', 'stadium max'],
  [
    'an expired plan',
    createUserPlans('mini', { status: 'non_renewing', expiry: hoursFromNow(-1) }),
    onZee,
    'ZEE5',
    'mini plus max',
  ],
  [
    'a plan that spells the service differently',
    createUserPlans('x', { providers: [{ name: 'zee5' }] }),
    onZee,
    'ZEE5',
    'in plan',
  ],
  [
    'a plan that had fewer services when it was bought',
    createUserPlans('mini', { providers: [shorts] }),
    onZee,
    'ZEE5',
    'plus max',
  ],
  ['a visitor, with a title on three services', [], onBoth, 'ShortsTV', 'plus stadium max'],
  ['a plan with the second of three services', createUserPlans('plus'), onBoth, 'DocuBay', 'in plan'],
  [
    "a title that isn't on any partner",
    createUserPlans('max'),
    createTitle({ provider: lumora }),
    undefined,
    '',
  ],

  ['a visitor, with a match', [], createMatch(sony), 'SonyLIV', 'stadium max'],
  ['a small plan, with a match', createUserPlans('mini'), createMatch(sony), 'SonyLIV', 'stadium max'],
  ['a sports plan, with a match', createUserPlans('stadium'), createMatch(sony), 'SonyLIV', 'in plan'],
  [
    "a plan with the match's service, but without the sports partner",
    createUserPlans('mini'),
    createMatch(zee),
    'ZEE5',
    'max',
  ],
  ["a sports plan without the match's service", createUserPlans('stadium'), createMatch(zee), 'ZEE5', 'max'],
  [
    'a visitor, with a match whose first partner is in no plan',
    [],
    createMatch({ _id: 'f', name: 'Fuse+' }, sony),
    'SonyLIV',
    'stadium max',
  ],
  [
    'a small plan, with a tournament',
    createUserPlans('mini'),
    createTournament(createMatch(zee)),
    'ZEE5',
    'max',
  ],
  ['a visitor, with a tournament without matches', [], { ...createMatch(sony), matches: [] }, undefined, ''],
  [
    'a visitor, with a match that has an empty list of matches',
    [],
    { ...createMatch(sony), tournament_name: 'Cup', matches: [] },
    'SonyLIV',
    'stadium max',
  ],
])('finds the plans that play a title or match: %s', (_case, plans, watchable, service, plansToBuy) => {
  const coverage = findPlanCoverage(watchable, plans, CATALOGUE, NOW);
  expect(coverage.watchOption?.provider?.name).toBe(service);
  expect(
    coverage.isInPlan ? 'in plan' : coverage.plansToBuy.map(({ plan_code }) => plan_code).join(' '),
  ).toBe(plansToBuy);
});

test.each<[string, TitleRecord, boolean]>([
  ['on a partner', onZee, true],
  ['whose record has no partner ID', createTitle({ provider: zee }), false],
  [
    'that is free on YouTube',
    createTitle(createPartnerOption(zee), { ...youTube, subscription_type: 'free' }),
    false,
  ],
  [
    'that is free on the partner itself',
    createTitle({ ...createPartnerOption(zee), subscription_type: 'free' }),
    false,
  ],
])('decides whether a card offers plans for a title %s', (_case, film, isOffered) =>
  expect(canOfferPlans(film, NOW)).toBe(isOffered),
);

test('plays a discontinued service for users who have it in their plan', () => {
  for (const watchable of [
    createTitle({ ...createPartnerOption(zee), ...createDiscontinuedOption(zee) }),
    { ...createMatch(), where_to_watch: [createDiscontinuedOption(zee)] },
  ]) {
    expect(findPlanCoverage(watchable, createUserPlans('max'), CATALOGUE, NOW)).toMatchObject({
      isInPlan: true,
      plansToBuy: [],
    });
    expect(findCardPlanCoverage(watchable, createUserPlans('max'), CATALOGUE, NOW).isInPlan).toBe(true);
    expect(canOfferPlans(watchable, NOW)).toBe(false);
  }
});

test('sells a new service as soon as a plan includes it', () => {
  const novel = { _id: 'n', name: 'Novel TV' };
  const catalogue = [...CATALOGUE, createPlanOnSale('new', 1999, [sony, novel])];
  for (const watchable of [createTitle(createPartnerOption(novel)), createMatch(novel)]) {
    expect(findPlanCoverage(watchable, [], CATALOGUE, NOW).watchOption).toBeUndefined();
    const { plansToBuy } = findPlanCoverage(watchable, [], catalogue, NOW);
    expect(plansToBuy.map(({ plan_code }) => plan_code)).toEqual(['new']);
    expect(
      findPlanCoverage(watchable, createUserPlans('new', { providers: [sony, novel] }), [], NOW).isInPlan,
    ).toBe(true);
  }
});

const inThreeWeeks = { available_from: hoursFromNow(24 * 21) };

test.each<[string, TitleRecord | SportsRecord, { plays: string; onCard?: string }]>([
  ['a title on a partner', onZee, { plays: 'mini plus max', onCard: 'ZEE5' }],
  ['a title without a partner ID', createTitle({ provider: zee }), { plays: '', onCard: 'ZEE5' }],
  [
    'a title that comes to the partner in three weeks',
    createTitle({ ...createPartnerOption(zee), ...inThreeWeeks }),
    { plays: '', onCard: 'ZEE5' },
  ],
  ['an unreleased title', { ...onZee, release_date: hoursFromNow(24) }, { plays: '', onCard: 'ZEE5' }],
  [
    'a series whose next season has a date',
    {
      ...onZee,
      release_date: hoursFromNow(24),
      episodes: [{ air_date: hoursFromNow(-24) }, { air_date: hoursFromNow(24) }],
    },
    { plays: 'mini plus max', onCard: 'ZEE5' },
  ],
  [
    'an unreleased series',
    { ...onZee, release_date: hoursFromNow(24), episodes: [{ air_date: hoursFromNow(24) }] },
    { plays: '', onCard: 'ZEE5' },
  ],
  [
    'an unreleased title that the partner already has',
    {
      ...createTitle({ ...createPartnerOption(zee), available_from: hoursFromNow(-1) }),
      release_date: hoursFromNow(24),
    },
    { plays: 'mini plus max', onCard: 'ZEE5' },
  ],
  [
    'a title that has come to the partner since',
    {
      ...createTitle({ ...createPartnerOption(zee), available_from: hoursFromNow(-1) }),
      release_date: hoursFromNow(-24),
    },
    { plays: 'mini plus max', onCard: 'ZEE5' },
  ],
  [
    'a title on a discontinued service',
    createTitle({ ...createPartnerOption(zee), ...createDiscontinuedOption(zee) }),
    { plays: '' },
  ],
  [
    'a title on a discontinued service and an active one',
    createTitle({ ...createPartnerOption(zee), ...createDiscontinuedOption(zee) }, createPartnerOption(sony)),
    { plays: 'stadium max', onCard: 'SonyLIV' },
  ],
  [
    'an upcoming match',
    { ...createMatch(sony), event_schedule_start_date: hoursFromNow(24) },
    { plays: 'stadium max', onCard: 'SonyLIV' },
  ],
  [
    'a match on a discontinued service',
    { ...createMatch(), where_to_watch: [createDiscontinuedOption(sony)] },
    { plays: '' },
  ],
  [
    'a tournament on a discontinued service',
    createTournament({ where_to_watch: [createDiscontinuedOption(sony)] }),
    { plays: '' },
  ],
])('offers only plans that play the title or match now: %s', (_case, watchable, expected) => {
  const codes = CATALOGUE.filter((plan) => !plan.free_plan && planIncludes(plan, watchable, NOW)).map(
    ({ plan_code }) => plan_code,
  );
  expect(codes.join(' ')).toBe(expected.plays);
  const { watchOption, plansToBuy } = findPlanCoverage(watchable, [], CATALOGUE, NOW);
  expect(plansToBuy.map(({ plan_code }) => plan_code).join(' ')).toBe(expected.plays);
  expect(!!watchOption).toBe(!!expected.plays);
  expect(findCardPlanCoverage(watchable, [], CATALOGUE, NOW).watchOption?.provider?.name).toBe(
    expected.onCard,
  );
});
