import { afterEach, expect, test, vi } from 'vitest';
import type { SubscriptionPlan, UserSubscription } from '@/constants/records';
import type { PlatformName } from '@/platform/platformName';
import { subscriptionPlanCarsuelData } from '@/store/actions/titles';
import { store } from '@/store/store';
import {
  findUpgrades,
  getExchangeText,
  findFreePacks,
  putPlansWithoutLossFirst,
  findSameRenewingPlan,
  findPlanToReplace,
  getAlreadySubscribedMessage,
} from './planExchange';

const phone = vi.hoisted(() => ({ platform: 'android' as PlatformName }));
vi.mock('@/platform/platformName', () => ({ platformName: () => phone.platform }));
afterEach(() => void (phone.platform = 'android'));

const createServices = (...serviceNames: string[]) => serviceNames.map((name) => ({ name }));
const createPlanOnSale = (plan_code: string, price: number, ...serviceNames: string[]): SubscriptionPlan => ({
  plan_code,
  name: plan_code,
  free_plan: price === 0,
  providers: createServices(...serviceNames),
  plan_discount: { price_after_discount: price },
});
const createUserPlan = (plan_code: string, price: number, ...serviceNames: string[]): UserSubscription => ({
  plan_code,
  name: plan_code,
  price,
  free_plan: price === 0,
  status: 'live',
  providers: createServices(...serviceNames),
});

const PLANS_ON_SALE = [
  createPlanOnSale('max', 1799, 'ZEE5', 'Dust', 'SonyLIV', 'DocuBay'),
  createPlanOnSale('free', 0, 'ShortsTV'),
  createPlanOnSale('mini', 349, 'zee5', 'Dust'),
  createPlanOnSale('sports', 999, 'SonyLIV', 'Fuse+'),
  createPlanOnSale('plus', 799, 'ZEE5', 'Dust', 'DocuBay'),
];

const [MINI, PLUS, SPORTS, MAX] = [
  createUserPlan('mini', 349, 'ZEE5', 'Dust'),
  createUserPlan('plus', 799, 'ZEE5', 'Dust', 'DocuBay'),
  createUserPlan('sports', 999, 'SonyLIV', 'Fuse+'),
  createUserPlan('max', 1799, 'ZEE5', 'Dust', 'SonyLIV', 'DocuBay'),
];
const FREE = createUserPlan('free', 0, 'ShortsTV');

test.each<[upgrades: string, plans: string, UserSubscription[], PlatformName?]>([
  ['plus, max', 'the cheapest plan', [MINI]],
  ['plus, max', 'a plan that cost more than the upgrades cost now', [{ ...MINI, price: 1999 }]],
  [
    'plus, max',
    'a plan that cost more than the upgrades cost now, on an iPhone',
    [{ ...MINI, price: 1999 }],
    'ios',
  ],
  ['nothing', 'a plan with a service that no other plan has', [SPORTS]],
  [
    'plus, max',
    'an expensive old plan with a discontinued service',
    [createUserPlan('old', 1999, 'ZEE5', 'Bioscoop')],
  ],
  ['max', 'an old plan with only a discontinued service', [createUserPlan('old', 999, 'Bioscoop')]],
  [
    'nothing',
    'an old plan with a discontinued service and all services of the most expensive plan',
    [createUserPlan('old', 999, 'ZEE5', 'Dust', 'SonyLIV', 'DocuBay', 'Bioscoop')],
  ],
  ['nothing', 'the most expensive plan', [MAX]],
  ['mini, plus, sports, max', 'the free pack', [FREE]],
  ['nothing', 'two renewing plans that together have all services', [PLUS, SPORTS]],
  [
    'max',
    "two plans that together have all services, but one won't renew",
    [PLUS, { ...SPORTS, status: 'non_renewing' }],
  ],
  ['max', "a plan, and an upgrade of it that won't renew", [MINI, { ...PLUS, status: 'non_renewing' }]],
  [
    'max',
    'two plans on an iPhone, where a cheaper upgrade would start only after one of them',
    [MINI, SPORTS],
    'ios',
  ],
])('offers %s to a user with %s', (expectedUpgrades, _plans, userPlans, platform = 'android') => {
  phone.platform = platform;
  const upgrades = findUpgrades(PLANS_ON_SALE, userPlans).map(({ plan_code }) => plan_code);
  expect(upgrades.join(', ') || 'nothing').toBe(expectedUpgrades);
});

test.each<[order: string, plans: string, UserSubscription[], PlatformName?]>([
  ['max before sports', 'one plan', [MINI]],
  ['sports before max', 'two plans, of which only the first ends', [MINI, PLUS]],
  ['max before sports', 'two plans that both end, on an iPhone', [MINI, PLUS], 'ios'],
  [
    'max before sports',
    'an old plan with a discontinued service',
    [createUserPlan('old', 499, 'ZEE5', 'Bioscoop')],
  ],
  ['sports before max', 'the free pack', [FREE]],
  ['sports before max', 'no plan', []],
])(
  "puts plans that keep the user's services first: %s for a user with %s",
  (expectedOrder, _plans, userPlans, platform = 'android') => {
    phone.platform = platform;
    const [max, , , sports] = PLANS_ON_SALE;
    const planCodes = putPlansWithoutLossFirst([sports, max], userPlans).map(({ plan_code }) => plan_code);
    expect(planCodes.join(' before ')).toBe(expectedOrder);
  },
);

test('explains what happens to the current plan if the user buys the same or another one', () => {
  const [max, , , sports] = PLANS_ON_SALE;
  expect(getExchangeText(MINI, max)).toBe('max replaces your mini as soon as you pay.');
  const currentPlan = { ...MAX, expiry: '2027-07-15' };
  expect(getExchangeText(currentPlan, max)).toMatch(/^You already have max until 15 Jul 2027/);
  expect(getExchangeText({ ...currentPlan, isOverdue: true }, max)).toMatch(
    /not be renewed on 15 Jul 2027\.$/,
  );
  expect(getExchangeText(MAX, sports)).toMatch(/You will no longer have ZEE5, Dust and DocuBay\.$/);
});

test.each<[string, PlatformName, string, UserSubscription[]]>([
  [
    'only the first plan on Android',
    'android',
    'sports replaces your mini as soon as you pay.',
    [MINI, PLUS, FREE],
  ],
  [
    'only the first plan on Android, even if it is the better one',
    'android',
    'sports replaces your plus as soon as you pay. You will no longer have DocuBay.',
    [PLUS, MINI, FREE],
  ],
  [
    'all paid plans on an iPhone',
    'ios',
    'sports replaces your mini and plus as soon as you pay. You will no longer have ZEE5, Dust and DocuBay.',
    [MINI, PLUS, FREE],
  ],
])('says that a purchase replaces %s', (_case, platform, expectedText, userPlans) => {
  phone.platform = platform;
  const [, , , sports] = PLANS_ON_SALE;
  expect(getExchangeText(findPlanToReplace(userPlans, sports)!, sports)).toBe(expectedText);
});

test.each<[string, isOffered: boolean, UserSubscription[], service: string, PlatformName?]>([
  ['offers the free pack to a guest', true, [], 'ShortsTV'],
  [
    'offers the free pack to a user with a cancelled plan',
    true,
    [{ ...MINI, status: 'cancelled' }],
    'ShortsTV',
  ],
  ["doesn't offer the free pack to a user who wants a title that it doesn't include", false, [], 'ZEE5'],
  [
    "doesn't offer the free pack to a user who had it before",
    false,
    [{ ...FREE, status: 'cancelled' }],
    'ShortsTV',
  ],
  ["doesn't offer the free pack to a user with a plan", false, [MINI], 'ShortsTV'],
  ["doesn't offer the free pack to a guest on an iPhone", false, [], 'ShortsTV', 'ios'],
])('%s', (_case, isOffered, userPlans, serviceName, platform = 'android') => {
  phone.platform = platform;
  const shortFilm = { where_to_watch: [{ provider: { name: serviceName }, partner_title_id: 's1' }] };
  expect(findFreePacks(shortFilm, userPlans, PLANS_ON_SALE)).toHaveLength(isOffered ? 1 : 0);
});

const film = { name: 'Chai', where_to_watch: [{ provider: { name: 'ZEE5' }, partner_title_id: 'z1' }] };
const ALREADY_SUBSCRIBED = "You're already Subscribed with this Number.";

/** Returns why the user can't buy the sports plan, or undefined if they can. */
function getRefusalText(platform: PlatformName, userPlans: UserSubscription[], wantsFilm: boolean) {
  phone.platform = platform;
  return getAlreadySubscribedMessage(userPlans, {
    planCode: 'sports',
    planName: 'sports',
    price: 999,
    clientId: 'asha',
    duration: '12 months',
    services: createServices('SonyLIV', 'Fuse+'),
    title: wantsFilm ? film : undefined,
  });
}

test.each<[string, PlatformName, UserSubscription[], wantsFilm: boolean]>([
  ['no plan', 'android', [], true],
  ['the same plan, whose renewal has failed', 'android', [{ ...SPORTS, isOverdue: true }], false],
  ['the same plan, whose renewal has failed', 'ios', [{ ...SPORTS, isOverdue: true }], false],
  [
    'the same plan for another term',
    'android',
    [{ ...SPORTS, plan_code: 'sports-monthly', duration: '1 month' }],
    false,
  ],
  [
    'an older plan of that name with fewer services',
    'android',
    [{ ...SPORTS, plan_code: 'in-6', providers: createServices('SonyLIV') }],
    false,
  ],
  ['a cancelled plan', 'android', [{ ...MAX, status: 'cancelled' }], true],
  ['a free pack that includes the film', 'ios', [createUserPlan('free', 0, 'ZEE5')], true],
  ['a cheaper plan', 'ios', [MINI], false],
  ['a more expensive plan', 'android', [MAX], false],
  ['a more expensive plan with fewer services', 'ios', [createUserPlan('match', 1999, 'SonyLIV')], false],
])('sells the sports plan to a user with %s (%s)', (_case, platform, userPlans, wantsFilm) =>
  expect(getRefusalText(platform, userPlans, wantsFilm)).toBeUndefined(),
);

test.each<[string, PlatformName, string, UserSubscription[], wantsFilm: boolean]>([
  ['the same plan', 'android', 'You already have sports.', [createUserPlan('sports', 999, 'SonyLIV')], false],
  [
    'the same plan with the status "active"',
    'ios',
    'You already have sports.',
    [{ ...SPORTS, status: 'active' }],
    false,
  ],
  [
    'the same plan under another code',
    'android',
    'You already have sports.',
    [{ ...SPORTS, plan_code: 'in-7' }],
    false,
  ],
  [
    'the same plan, whose term is in days',
    'android',
    'You already have sports.',
    [{ ...SPORTS, plan_code: 'in-7', duration: '365 days' }],
    false,
  ],
  ['a plan that includes the film', 'android', 'Chai is included in your mini.', [MINI], true],
  ['a plan that includes the film', 'ios', 'Chai is included in your max.', [MAX], true],
  [
    'two plans, the cheaper of which includes the film',
    'android',
    'Chai is included in your mini.',
    [createUserPlan('big', 1799, 'SonyLIV'), MINI],
    true,
  ],
  ['a more expensive plan, which the App Store lets expire first', 'ios', ALREADY_SUBSCRIBED, [MAX], false],
  ['a more expensive plan and a cheaper one', 'ios', ALREADY_SUBSCRIBED, [MINI, MAX], false],
])("doesn't sell the sports plan to a user with %s (%s)", (_case, platform, message, userPlans, wantsFilm) =>
  expect(getRefusalText(platform, userPlans, wantsFilm)).toBe(message),
);

test('tells monthly and yearly plans apart without terms in the catalogue, as long as both are on sale', () => {
  const monthly = { ...createPlanOnSale('monthly', 99, 'SonyLIV'), name: 'Plus' };
  const yearly = { ...createPlanOnSale('yearly', 999, 'SonyLIV'), name: 'Plus' };
  const userPlans = [{ ...createUserPlan('monthly', 99, 'SonyLIV'), name: 'Plus', duration: '1 month' }];
  store.dispatch(subscriptionPlanCarsuelData([monthly, yearly]));
  expect([findSameRenewingPlan(userPlans, monthly), findSameRenewingPlan(userPlans, yearly)]).toEqual([
    userPlans[0],
    undefined,
  ]);
  store.dispatch(subscriptionPlanCarsuelData([yearly]));
  expect(findSameRenewingPlan(userPlans, yearly)).toBe(userPlans[0]);
});
