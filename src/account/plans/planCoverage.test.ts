import { describe, expect, test } from 'vitest';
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

const WATCHABLES = {
  'a title on ZEE5': titleOnZee,
  'a title on SonyLIV': titleOnSony,
  'a title on three services': titleOnThreeServices,
  'a title that no partner has': createTitle({ provider: lumora }),
  'a match on SonyLIV': createMatch(sony),
  'a match on ZEE5': createMatch(zee),
  'a match on Fuse+ and SonyLIV': createMatch({ _id: 'f', name: 'Fuse+' }, sony),
  'a single match of a tournament': { ...createMatch(sony), tournament_name: 'Cup', matches: [] },
  'a tournament on ZEE5': createTournament(createMatch(zee)),
  'a tournament without matches': { ...createMatch(sony), matches: [] },
};
const joinCodes = (plans: SubscriptionPlan[]) =>
  plans
    .map(({ plan_code }) => plan_code)
    .join(', ')
    .replace(/, (\w+)$/, ' or $1');

test.each<[plan: string, keyof typeof WATCHABLES, expected: string, UserSubscription[]]>([
  ['no plan', 'a title on ZEE5', 'mini, plus or max, labelled ZEE5', []],
  ['the free pack', 'a title on ZEE5', 'mini, plus or max, labelled ZEE5', createUserPlans('free')],
  ['the mini plan', 'a title on ZEE5', 'the current plan, labelled ZEE5', createUserPlans('mini')],
  ['the mini plan', 'a title on SonyLIV', 'stadium or max, labelled SonyLIV', createUserPlans('mini')],
  ['the max plan', 'a title on SonyLIV', 'the current plan, labelled SonyLIV', createUserPlans('max')],
  [
    'a cancelled max plan',
    'a title on SonyLIV',
    'stadium or max, labelled SonyLIV',
    createUserPlans('max', { status: 'cancelled' }),
  ],
  [
    'an expired mini plan',
    'a title on ZEE5',
    'mini, plus or max, labelled ZEE5',
    createUserPlans('mini', { status: 'non_renewing', expiry: hoursFromNow(-1) }),
  ],
  [
    'a plan that lists ZEE5 as "zee5"',
    'a title on ZEE5',
    'the current plan, labelled ZEE5',
    createUserPlans('x', { providers: [{ name: 'zee5' }] }),
  ],
  [
    'an old mini plan without ZEE5',
    'a title on ZEE5',
    'plus or max, labelled ZEE5',
    createUserPlans('mini', { providers: [shorts] }),
  ],
  ['no plan', 'a title on three services', 'plus, stadium or max, labelled ShortsTV', []],
  [
    'the plus plan',
    'a title on three services',
    'the current plan, labelled DocuBay',
    createUserPlans('plus'),
  ],
  ['the max plan', 'a title that no partner has', 'nothing', createUserPlans('max')],

  ['no plan', 'a match on SonyLIV', 'stadium or max, labelled SonyLIV', []],
  ['the mini plan', 'a match on SonyLIV', 'stadium or max, labelled SonyLIV', createUserPlans('mini')],
  [
    'the stadium plan',
    'a match on SonyLIV',
    'the current plan, labelled SonyLIV',
    createUserPlans('stadium'),
  ],
  // To cover a match, a plan also has to include SonyLIV, the sports partner.
  ['the mini plan', 'a match on ZEE5', 'max, labelled ZEE5', createUserPlans('mini')],
  ['the stadium plan', 'a match on ZEE5', 'max, labelled ZEE5', createUserPlans('stadium')],
  ['no plan', 'a match on Fuse+ and SonyLIV', 'stadium or max, labelled SonyLIV', []],
  ['the mini plan', 'a tournament on ZEE5', 'max, labelled ZEE5', createUserPlans('mini')],
  ['no plan', 'a tournament without matches', 'nothing', []],
  ['no plan', 'a single match of a tournament', 'stadium or max, labelled SonyLIV', []],
])('a user with %s who opens %s sees %s', (_plan, name, expected, userPlans) => {
  const coverage = getPlanCoverage(WATCHABLES[name], userPlans, PLANS_ON_SALE, NOW);
  const plans = coverage.isInUserPlan ? 'the current plan' : joinCodes(coverage.plansToBuy);
  const service = coverage.watchOption?.provider?.name ?? 'nothing';
  expect(plans ? `${plans}, labelled ${service}` : service).toBe(expected);
});

test('offers plans on the card of a title that a partner has', () =>
  expect(canOfferPlans(titleOnZee, NOW)).toBe(true));

test.each<[string, TitleRecord]>([
  ['whose record has no partner ID', createTitle({ provider: zee })],
  [
    'that is free on YouTube',
    createTitle(createPartnerOption(zee), { ...youTubeOption, subscription_type: 'free' }),
  ],
  [
    'that the partner offers for free',
    createTitle({ ...createPartnerOption(zee), subscription_type: 'free' }),
  ],
])('offers no plans on the card of a title %s', (_case, title) =>
  expect(canOfferPlans(title, NOW)).toBe(false),
);

test('subscribers keep access to a discontinued service, but it is no longer sold', () => {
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
    expect(joinCodes(plansToBuy)).toBe('new');
    expect(
      getPlanCoverage(watchable, createUserPlans('new', { providers: [sony, novel] }), [], NOW).isInUserPlan,
    ).toBe(true);
  }
});

const inThreeWeeks = { available_from: hoursFromNow(24 * 21) };

describe.each<[string, plans: string, cardService: string, TitleRecord | SportsRecord]>([
  ['a title that a partner has', 'mini, plus or max', 'ZEE5', titleOnZee],
  ['a title without a partner ID', 'no plan', 'ZEE5', createTitle({ provider: zee })],
  [
    'a title that the partner will add in three weeks',
    'no plan',
    'ZEE5',
    createTitle({ ...createPartnerOption(zee), ...inThreeWeeks }),
  ],
  ['an unreleased title', 'no plan', 'ZEE5', { ...titleOnZee, release_date: hoursFromNow(24) }],
  [
    "a series whose next season isn't out yet",
    'mini, plus or max',
    'ZEE5',
    {
      ...titleOnZee,
      release_date: hoursFromNow(24),
      episodes: [{ air_date: hoursFromNow(-24) }, { air_date: hoursFromNow(24) }],
    },
  ],
  [
    'an unreleased series',
    'no plan',
    'ZEE5',
    { ...titleOnZee, release_date: hoursFromNow(24), episodes: [{ air_date: hoursFromNow(24) }] },
  ],
  [
    'an unreleased title that the partner already has',
    'mini, plus or max',
    'ZEE5',
    {
      ...createTitle({ ...createPartnerOption(zee), available_from: hoursFromNow(-1) }),
      release_date: hoursFromNow(24),
    },
  ],
  [
    'a released title that the partner already has',
    'mini, plus or max',
    'ZEE5',
    {
      ...createTitle({ ...createPartnerOption(zee), available_from: hoursFromNow(-1) }),
      release_date: hoursFromNow(-24),
    },
  ],
  [
    'a title on a discontinued service',
    'no plan',
    'no service',
    createTitle({ ...createPartnerOption(zee), ...createDiscontinuedOption(zee) }),
  ],
  [
    'a title on a discontinued service and an active one',
    'stadium or max',
    'SonyLIV',
    createTitle({ ...createPartnerOption(zee), ...createDiscontinuedOption(zee) }, createPartnerOption(sony)),
  ],
  [
    'an upcoming match',
    'stadium or max',
    'SonyLIV',
    { ...createMatch(sony), event_schedule_start_date: hoursFromNow(24) },
  ],
  [
    'a match on a discontinued service',
    'no plan',
    'no service',
    { ...createMatch(), where_to_watch: [createDiscontinuedOption(sony)] },
  ],
  [
    'a tournament on a discontinued service',
    'no plan',
    'no service',
    createTournament({ where_to_watch: [createDiscontinuedOption(sony)] }),
  ],
])('%s', (_case, expectedPlans, cardService, watchable) => {
  test(`is covered by ${expectedPlans}`, () => {
    const coveringPlans = PLANS_ON_SALE.filter((plan) => !plan.free_plan && planCovers(plan, watchable, NOW));
    expect(joinCodes(coveringPlans) || 'no plan').toBe(expectedPlans);
    const { watchOption, plansToBuy } = getPlanCoverage(watchable, [], PLANS_ON_SALE, NOW);
    expect(joinCodes(plansToBuy) || 'no plan').toBe(expectedPlans);
    expect(!!watchOption).toBe(expectedPlans !== 'no plan');
  });

  test(`shows ${cardService} on its card`, () => {
    const { watchOption } = getCardPlanCoverage(watchable, [], PLANS_ON_SALE, NOW);
    expect(watchOption?.provider?.name ?? 'no service').toBe(cardService);
  });
});
