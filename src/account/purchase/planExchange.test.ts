import { afterEach, expect, test, vi } from 'vitest';
import type { SubscriptionPlan, UserSubscription } from '@/constants/records';
import type { PlatformName } from '@/platform/platformName';
import { subscriptionPlanCarsuelData } from '@/store/actions/titles';
import { store } from '@/store/store';
import {
  findUpgrades,
  getExchangeText,
  findFreePacks,
  sortByLostServices,
  findRenewingPlan,
  findPlanToReplace,
  getAlreadyCoveredMessage,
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

test.each<[string, string[], UserSubscription[], PlatformName?]>([
  ['the cheapest plan', ['plus', 'max'], [MINI]],
  ['a plan that cost more than the upgrades cost now', ['plus', 'max'], [{ ...MINI, price: 1999 }]],
  [
    'a plan that cost more than the upgrades cost now, on an iPhone',
    ['plus', 'max'],
    [{ ...MINI, price: 1999 }],
    'ios',
  ],
  ['a plan with a service that no other plan has', [], [SPORTS]],
  [
    'an expensive old plan with a discontinued service',
    ['plus', 'max'],
    [createUserPlan('old', 1999, 'ZEE5', 'Bioscoop')],
  ],
  ['an old plan with only a discontinued service', ['max'], [createUserPlan('old', 999, 'Bioscoop')]],
  [
    'an old plan with a discontinued service and all services of the most expensive plan',
    [],
    [createUserPlan('old', 999, 'ZEE5', 'Dust', 'SonyLIV', 'DocuBay', 'Bioscoop')],
  ],
  ['the most expensive plan', [], [MAX]],
  ['the free pack', ['mini', 'plus', 'sports', 'max'], [FREE]],
  ['two renewing plans that together have all services', [], [PLUS, SPORTS]],
  [
    "two plans that together have all services, but one won't renew",
    ['max'],
    [PLUS, { ...SPORTS, status: 'non_renewing' }],
  ],
  ["a plan, and an upgrade of it that won't renew", ['max'], [MINI, { ...PLUS, status: 'non_renewing' }]],
  [
    'two plans on an iPhone, where a cheaper upgrade would start only after one of them',
    ['max'],
    [MINI, SPORTS],
    'ios',
  ],
])('finds the upgrades for a user with %s: %j', (_case, upgradeCodes, userPlans, platform = 'android') => {
  phone.platform = platform;
  expect(findUpgrades(PLANS_ON_SALE, userPlans).map(({ plan_code }) => plan_code)).toEqual(upgradeCodes);
});

test.each<[string, string[], UserSubscription[], PlatformName?]>([
  ['one plan', ['max', 'sports'], [MINI]],
  ['two plans, of which only the first ends', ['sports', 'max'], [MINI, PLUS]],
  ['two plans that both end, on an iPhone', ['max', 'sports'], [MINI, PLUS], 'ios'],
  [
    'an old plan with a discontinued service',
    ['max', 'sports'],
    [createUserPlan('old', 499, 'ZEE5', 'Bioscoop')],
  ],
  ['the free pack', ['sports', 'max'], [FREE]],
  ['no plan', ['sports', 'max'], []],
])(
  "puts plans that keep the user's services first: a user with %s: %j",
  (_case, expectedOrder, userPlans, platform = 'android') => {
    phone.platform = platform;
    const [max, , , sports] = PLANS_ON_SALE;
    expect(sortByLostServices([sports, max], userPlans).map(({ plan_code }) => plan_code)).toEqual(
      expectedOrder,
    );
  },
);

test('explains what happens to the current plan', () => {
  const [max, , , sports] = PLANS_ON_SALE;
  expect(getExchangeText(MINI, max)).toBe('max replaces your mini as soon as you pay.');
  const currentPlan = { ...MAX, expiry: '2027-07-15' };
  expect(getExchangeText(currentPlan, max)).toMatch(/^You already have max until 15 Jul 2027/);
  expect(getExchangeText({ ...currentPlan, isOverdue: true }, max)).toMatch(
    /not be renewed on 15 Jul 2027\.$/,
  );
  expect(getExchangeText(MAX, sports)).toMatch(/You will no longer have ZEE5, Dust and DocuBay\.$/);
});

test.each<[PlatformName, string, UserSubscription[]]>([
  ['android', 'sports replaces your mini as soon as you pay.', [MINI, PLUS, FREE]],
  [
    'android',
    'sports replaces your plus as soon as you pay. You will no longer have DocuBay.',
    [PLUS, MINI, FREE],
  ],
  [
    'ios',
    'sports replaces your mini and plus as soon as you pay. You will no longer have ZEE5, Dust and DocuBay.',
    [MINI, PLUS, FREE],
  ],
])('names the plans that a purchase on %s ends: "%s"', (platform, expectedText, userPlans) => {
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
    "doesn't offer the free pack to a user who has had it before",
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
const CAN_BUY = 'can buy it';
const ALREADY_SUBSCRIBED = "You're already Subscribed with this Number.";

test.each<[string, PlatformName, string, UserSubscription[], wantsFilm: boolean]>([
  ['no plan', 'android', CAN_BUY, [], true],
  ['the same plan', 'android', 'You already have sports.', [createUserPlan('sports', 999, 'SonyLIV')], false],
  [
    'the same plan with the status "active"',
    'ios',
    'You already have sports.',
    [{ ...SPORTS, status: 'active' }],
    false,
  ],
  ['the same plan, whose renewal has failed', 'android', CAN_BUY, [{ ...SPORTS, isOverdue: true }], false],
  ['the same plan, whose renewal has failed', 'ios', CAN_BUY, [{ ...SPORTS, isOverdue: true }], false],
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
  [
    'the same plan for another term',
    'android',
    CAN_BUY,
    [{ ...SPORTS, plan_code: 'sports-monthly', duration: '1 month' }],
    false,
  ],
  [
    'an older plan of that name with fewer services',
    'android',
    CAN_BUY,
    [{ ...SPORTS, plan_code: 'in-6', providers: createServices('SonyLIV') }],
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
  ['a cancelled plan', 'android', CAN_BUY, [{ ...MAX, status: 'cancelled' }], true],
  ['a free pack that includes the film', 'ios', CAN_BUY, [createUserPlan('free', 0, 'ZEE5')], true],
  ['a cheaper plan', 'ios', CAN_BUY, [MINI], false],
  ['a more expensive plan', 'android', CAN_BUY, [MAX], false],
  ['a more expensive plan, which the App Store lets expire first', 'ios', ALREADY_SUBSCRIBED, [MAX], false],
  ['a more expensive plan and a cheaper one', 'ios', ALREADY_SUBSCRIBED, [MINI, MAX], false],
  [
    'a more expensive plan with fewer services',
    'ios',
    CAN_BUY,
    [createUserPlan('match', 1999, 'SonyLIV')],
    false,
  ],
])(
  'sells a plan only to users who need it: a user with %s (%s): %s',
  (_case, platform, response, userPlans, wantsFilm) => {
    phone.platform = platform;
    const selection = {
      planCode: 'sports',
      planName: 'sports',
      price: 999,
      clientId: 'asha',
      duration: '12 months',
      services: createServices('SonyLIV', 'Fuse+'),
    };
    const message = getAlreadyCoveredMessage(userPlans, {
      ...selection,
      title: wantsFilm ? film : undefined,
    });
    expect(message ?? CAN_BUY).toBe(response);
  },
);

test('tells monthly and yearly plans apart without terms in the catalogue, as long as both are on sale', () => {
  const monthly = { ...createPlanOnSale('monthly', 99, 'SonyLIV'), name: 'Plus' };
  const yearly = { ...createPlanOnSale('yearly', 999, 'SonyLIV'), name: 'Plus' };
  const userPlans = [{ ...createUserPlan('monthly', 99, 'SonyLIV'), name: 'Plus', duration: '1 month' }];
  store.dispatch(subscriptionPlanCarsuelData([monthly, yearly]));
  expect([findRenewingPlan(userPlans, monthly), findRenewingPlan(userPlans, yearly)]).toEqual([
    userPlans[0],
    undefined,
  ]);
  store.dispatch(subscriptionPlanCarsuelData([yearly]));
  expect(findRenewingPlan(userPlans, yearly)).toBe(userPlans[0]);
});
