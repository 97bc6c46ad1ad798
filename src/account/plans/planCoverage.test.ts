import { expect, test } from 'vitest';
import type { SportsRecord, SubscriptionPlan, TitleRecord, UserSubscription } from '@/constants/records';
import { HOUR } from '@/utils/dates';
import { SPORTS_PARTNER_PROVIDER_ID } from '@/utils/knownServices';
import { canOfferPlans, planCovers, getCardPlanCoverage, getPlanCoverage } from './planCoverage';

const NOW = Date.parse('2026-03-10T12:00:00Z');
const hoursFromNow = (hours: number) => new Date(NOW + hours * HOUR).toISOString();

const zee = { _id: 'z', name: 'ZEE5' };
const sony = { _id: SPORTS_PARTNER_PROVIDER_ID, name: 'SonyLIV' };
const docu = { _id: 'd', name: 'DocuBay' };
const shorts = { _id: 's', name: 'ShortsTV' };
const lumora = { _id: 'l', name: 'Lumora' };
const youTubeOption = { provider: { _id: 'y', name: 'YouTube' } };

const createPlanOnSale = (plan_code: string, price: number, providers: SubscriptionPlan['providers']) => ({
  plan_code,
  providers,
  free_plan: price === 0,
  plan_discount: { price_after_discount: price },
});
const PLANS_ON_SALE: SubscriptionPlan[] = [
  createPlanOnSale('free', 0, [shorts]),
  createPlanOnSale('mini', 349, [zee]),
  createPlanOnSale('plus', 799, [zee, docu]),
  createPlanOnSale('stadium', 999, [sony]),
  createPlanOnSale('max', 1799, [sony, zee, docu, shorts]),
];
const createUserPlans = (plan_code: string, changes: UserSubscription = {}): UserSubscription[] =>
  [{ plan_code, status: 'live', expiry: hoursFromNow(240), ...changes }].map((plan) => ({
    providers: PLANS_ON_SALE.find((planOnSale) => planOnSale.plan_code === plan_code)?.providers,
    ...plan,
  }));

const createTitle = (...watchOptions: SportsRecord['where_to_watch'] & object): TitleRecord => ({
  content_type: 'movie',
  where_to_watch: watchOptions,
});
const createPartnerOption = (provider: typeof zee) => ({ provider, partner_title_id: 'p' });
const titleOnZee = createTitle({ provider: lumora }, createPartnerOption(zee));
const titleOnSony = createTitle(createPartnerOption(sony));
const titleOnThreeServices = createTitle(
  createPartnerOption(shorts),
  createPartnerOption(docu),
  createPartnerOption(sony),
);
const createMatch = (...services: (typeof zee)[]): SportsRecord => ({
  content_type: 'sport',
  where_to_watch: services.map((provider) => ({ provider })),
});
const createTournament = (firstMatch: SportsRecord): SportsRecord => ({
  ...createMatch(lumora),
  matches: [firstMatch],
});
const createDiscontinuedOption = (provider: typeof zee) => ({ provider: { ...provider, status: false } });

test.each<[string, expected: string, UserSubscription[], TitleRecord | SportsRecord, string | undefined]>([
  ['no plan', 'mini plus max', [], titleOnZee, 'ZEE5'],
  ['a free pack without the service', 'mini plus max', createUserPlans('free'), titleOnZee, 'ZEE5'],
  ['a plan with the service', 'in plan', createUserPlans('mini'), titleOnZee, 'ZEE5'],
  ['a plan without the service', 'stadium max', createUserPlans('mini'), titleOnSony, 'SonyLIV'],
  ['the most expensive plan', 'in plan', createUserPlans('max'), titleOnSony, 'SonyLIV'],
  [
    'a cancelled plan',
    'stadium max',
    createUserPlans('max', { status: 'cancelled' }),
    titleOnSony,
    'SonyLIV',
  ],
  [
    'an expired plan',
    'mini plus max',
    createUserPlans('mini', { status: 'non_renewing', expiry: hoursFromNow(-1) }),
    titleOnZee,
    'ZEE5',
  ],
  [
    'a plan that spells the service differently',
    'in plan',
    createUserPlans('x', { providers: [{ name: 'zee5' }] }),
    titleOnZee,
    'ZEE5',
  ],
  [
    'a plan that had fewer services when it was bought',
    'plus max',
    createUserPlans('mini', { providers: [shorts] }),
    titleOnZee,
    'ZEE5',
  ],
  ['no plan, opening a title on three services', 'plus stadium max', [], titleOnThreeServices, 'ShortsTV'],
  [
    'a plan with the second of three services',
    'in plan',
    createUserPlans('plus'),
    titleOnThreeServices,
    'DocuBay',
  ],
  [
    'a plan, opening a title that no partner has',
    'none',
    createUserPlans('max'),
    createTitle({ provider: lumora }),
    undefined,
  ],

  ['no plan, opening a match', 'stadium max', [], createMatch(sony), 'SonyLIV'],
  [
    'a plan without sports, opening a match',
    'stadium max',
    createUserPlans('mini'),
    createMatch(sony),
    'SonyLIV',
  ],
  ['a sports plan, opening a match', 'in plan', createUserPlans('stadium'), createMatch(sony), 'SonyLIV'],
  [
    "a plan with the match's service, but without the sports partner",
    'max',
    createUserPlans('mini'),
    createMatch(zee),
    'ZEE5',
  ],
  ["a sports plan without the match's service", 'max', createUserPlans('stadium'), createMatch(zee), 'ZEE5'],
  [
    'no plan, opening a match whose first partner is in no plan',
    'stadium max',
    [],
    createMatch({ _id: 'f', name: 'Fuse+' }, sony),
    'SonyLIV',
  ],
  [
    'a plan without sports, opening a tournament',
    'max',
    createUserPlans('mini'),
    createTournament(createMatch(zee)),
    'ZEE5',
  ],
  [
    'no plan, opening a tournament without matches',
    'none',
    [],
    { ...createMatch(sony), matches: [] },
    undefined,
  ],
  [
    'no plan, opening a match with an empty list of matches',
    'stadium max',
    [],
    { ...createMatch(sony), tournament_name: 'Cup', matches: [] },
    'SonyLIV',
  ],
])(
  'finds the plans that cover a title or match, for a user with %s: %s',
  (_case, expected, userPlans, watchable, service) => {
    const coverage = getPlanCoverage(watchable, userPlans, PLANS_ON_SALE, NOW);
    expect(coverage.watchOption?.provider?.name).toBe(service);
    const codes = coverage.plansToBuy.map(({ plan_code }) => plan_code).join(' ');
    expect(coverage.isInUserPlan ? 'in plan' : codes || 'none').toBe(expected);
  },
);

test.each<[string, boolean, TitleRecord]>([
  ['offers plans on the card of a title on a partner', true, titleOnZee],
  [
    'offers no plans on the card of a title whose record has no partner ID',
    false,
    createTitle({ provider: zee }),
  ],
  [
    'offers no plans on the card of a title that is free on YouTube',
    false,
    createTitle(createPartnerOption(zee), { ...youTubeOption, subscription_type: 'free' }),
  ],
  [
    'offers no plans on the card of a title that is free on the partner itself',
    false,
    createTitle({ ...createPartnerOption(zee), subscription_type: 'free' }),
  ],
])('%s', (_case, isOffered, title) => expect(canOfferPlans(title, NOW)).toBe(isOffered));

test('covers titles and matches on a discontinued service for users whose plan includes it', () => {
  for (const watchable of [
    createTitle({ ...createPartnerOption(zee), ...createDiscontinuedOption(zee) }),
    { ...createMatch(), where_to_watch: [createDiscontinuedOption(zee)] },
  ]) {
    expect(getPlanCoverage(watchable, createUserPlans('max'), PLANS_ON_SALE, NOW)).toMatchObject({
      isInUserPlan: true,
      plansToBuy: [],
    });
    expect(getCardPlanCoverage(watchable, createUserPlans('max'), PLANS_ON_SALE, NOW).isInUserPlan).toBe(
      true,
    );
    expect(canOfferPlans(watchable, NOW)).toBe(false);
  }
});

test('sells a new service as soon as a plan includes it', () => {
  const novel = { _id: 'n', name: 'Novel TV' };
  const plansOnSale = [...PLANS_ON_SALE, createPlanOnSale('new', 1999, [sony, novel])];
  for (const watchable of [createTitle(createPartnerOption(novel)), createMatch(novel)]) {
    expect(getPlanCoverage(watchable, [], PLANS_ON_SALE, NOW).watchOption).toBeUndefined();
    const { plansToBuy } = getPlanCoverage(watchable, [], plansOnSale, NOW);
    expect(plansToBuy.map(({ plan_code }) => plan_code)).toEqual(['new']);
    expect(
      getPlanCoverage(watchable, createUserPlans('new', { providers: [sony, novel] }), [], NOW).isInUserPlan,
    ).toBe(true);
  }
});

const inThreeWeeks = { available_from: hoursFromNow(24 * 21) };

test.each<[string, TitleRecord | SportsRecord, { coveredBy: string; onCard?: string }]>([
  ['a title on a partner', titleOnZee, { coveredBy: 'mini plus max', onCard: 'ZEE5' }],
  ['a title without a partner ID', createTitle({ provider: zee }), { coveredBy: '', onCard: 'ZEE5' }],
  [
    'a title that comes to the partner in three weeks',
    createTitle({ ...createPartnerOption(zee), ...inThreeWeeks }),
    { coveredBy: '', onCard: 'ZEE5' },
  ],
  [
    'an unreleased title',
    { ...titleOnZee, release_date: hoursFromNow(24) },
    { coveredBy: '', onCard: 'ZEE5' },
  ],
  [
    "a series whose next season isn't out yet",
    {
      ...titleOnZee,
      release_date: hoursFromNow(24),
      episodes: [{ air_date: hoursFromNow(-24) }, { air_date: hoursFromNow(24) }],
    },
    { coveredBy: 'mini plus max', onCard: 'ZEE5' },
  ],
  [
    'an unreleased series',
    { ...titleOnZee, release_date: hoursFromNow(24), episodes: [{ air_date: hoursFromNow(24) }] },
    { coveredBy: '', onCard: 'ZEE5' },
  ],
  [
    'an unreleased title that the partner already has',
    {
      ...createTitle({ ...createPartnerOption(zee), available_from: hoursFromNow(-1) }),
      release_date: hoursFromNow(24),
    },
    { coveredBy: 'mini plus max', onCard: 'ZEE5' },
  ],
  [
    'a released title that the partner already has',
    {
      ...createTitle({ ...createPartnerOption(zee), available_from: hoursFromNow(-1) }),
      release_date: hoursFromNow(-24),
    },
    { coveredBy: 'mini plus max', onCard: 'ZEE5' },
  ],
  [
    'a title on a discontinued service',
    createTitle({ ...createPartnerOption(zee), ...createDiscontinuedOption(zee) }),
    { coveredBy: '' },
  ],
  [
    'a title on a discontinued service and an active one',
    createTitle({ ...createPartnerOption(zee), ...createDiscontinuedOption(zee) }, createPartnerOption(sony)),
    { coveredBy: 'stadium max', onCard: 'SonyLIV' },
  ],
  [
    'an upcoming match',
    { ...createMatch(sony), event_schedule_start_date: hoursFromNow(24) },
    { coveredBy: 'stadium max', onCard: 'SonyLIV' },
  ],
  [
    'a match on a discontinued service',
    { ...createMatch(), where_to_watch: [createDiscontinuedOption(sony)] },
    { coveredBy: '' },
  ],
  [
    'a tournament on a discontinued service',
    createTournament({ where_to_watch: [createDiscontinuedOption(sony)] }),
    { coveredBy: '' },
  ],
])('finds the plans to buy, if any, and the service on the card for %s', (_case, watchable, expected) => {
  const codes = PLANS_ON_SALE.filter((plan) => !plan.free_plan && planCovers(plan, watchable, NOW)).map(
    ({ plan_code }) => plan_code,
  );
  expect(codes.join(' ')).toBe(expected.coveredBy);
  const { watchOption, plansToBuy } = getPlanCoverage(watchable, [], PLANS_ON_SALE, NOW);
  expect(plansToBuy.map(({ plan_code }) => plan_code).join(' ')).toBe(expected.coveredBy);
  expect(!!watchOption).toBe(!!expected.coveredBy);
  expect(getCardPlanCoverage(watchable, [], PLANS_ON_SALE, NOW).watchOption?.provider?.name).toBe(
    expected.onCard,
  );
});
