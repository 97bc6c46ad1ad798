import { afterEach, describe, expect, test, vi } from 'vitest';
import type { SubscriptionPlan, TitleRecord, UserSubscription } from '@/constants/records';
import type { PlatformName } from '@/platform/platformName';
import { subscriptionPlanCarsuelData } from '@/store/actions/titles';
import { store } from '@/store/store';
import {
  findUpgrades,
  getPlanSwitchText,
  findFreePacks,
  preferPlansThatKeepServices,
  findSameRenewingPlan,
  combinePlansToReplace,
  getAlreadySubscribedMessage,
} from './planSwitch';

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
const [MAX_ON_SALE, , , SPORTS_ON_SALE] = PLANS_ON_SALE;

const [MINI, PLUS, SPORTS, MAX] = [
  createUserPlan('mini', 349, 'ZEE5', 'Dust'),
  createUserPlan('plus', 799, 'ZEE5', 'Dust', 'DocuBay'),
  createUserPlan('sports', 999, 'SonyLIV', 'Fuse+'),
  createUserPlan('max', 1799, 'ZEE5', 'Dust', 'SonyLIV', 'DocuBay'),
];
const FREE = createUserPlan('free', 0, 'ShortsTV');

test.each<[upgrades: string, plans: string, UserSubscription[], PlatformName?]>([
  ['plus and max', 'the cheapest plan', [MINI]],
  ['plus and max', 'the cheapest plan, bought before a price cut', [{ ...MINI, price: 1999 }]],
  [
    'plus and max',
    'the cheapest plan, bought on an iPhone before a price cut',
    [{ ...MINI, price: 1999 }],
    'ios',
  ],
  ['no upgrade', 'a plan with a service that no other plan includes', [SPORTS]],
  [
    'plus and max',
    'an expensive old plan with a discontinued service',
    [createUserPlan('old', 1999, 'ZEE5', 'Bioscoop')],
  ],
  ['max', 'an old plan with only a discontinued service', [createUserPlan('old', 999, 'Bioscoop')]],
  [
    'no upgrade',
    'an old plan with more services than the most expensive one',
    [createUserPlan('old', 999, 'ZEE5', 'Dust', 'SonyLIV', 'DocuBay', 'Bioscoop')],
  ],
  ['no upgrade', 'the most expensive plan', [MAX]],
  ['mini, plus, sports and max', 'the free pack', [FREE]],
  ['no upgrade', 'two plans that together have all services', [PLUS, SPORTS]],
  [
    'max',
    "two plans that together have all services, one of which won't renew",
    [PLUS, { ...SPORTS, status: 'non_renewing' }],
  ],
  ['max', "a cheap plan and a better one that won't renew", [MINI, { ...PLUS, status: 'non_renewing' }]],
  // Plus costs less than sports, so on an iPhone it would only start later.
  ['max', 'two cheaper plans on an iPhone', [MINI, SPORTS], 'ios'],
])('offers %s to a user with %s', (expectedUpgrades, _plans, userPlans, platform = 'android') => {
  phone.platform = platform;
  const upgrades = findUpgrades(PLANS_ON_SALE, userPlans).map(({ plan_code }) => plan_code);
  expect(upgrades.join(', ').replace(/, (\w+)$/, ' and $1') || 'no upgrade').toBe(expectedUpgrades);
});

test.each<[order: string, plans: string, UserSubscription[], PlatformName?]>([
  ['max before sports', 'the cheapest plan', [MINI]],
  ['sports before max', 'two plans on Android, where only the first is replaced', [MINI, PLUS]],
  ['max before sports', 'two plans on an iPhone, where both are replaced', [MINI, PLUS], 'ios'],
  [
    'max before sports',
    'an old plan with a discontinued service',
    [createUserPlan('old', 499, 'ZEE5', 'Bioscoop')],
  ],
  ['sports before max', 'the free pack', [FREE]],
  ['sports before max', 'no plan', []],
])(
  "prefers plans that keep the user's services: %s for a user with %s",
  (expectedOrder, _plans, userPlans, platform = 'android') => {
    phone.platform = platform;
    const plans = preferPlansThatKeepServices([SPORTS_ON_SALE, MAX_ON_SALE], userPlans);
    expect(plans.map(({ plan_code }) => plan_code).join(' before ')).toBe(expectedOrder);
  },
);

const MAX_UNTIL_JULY = { ...MAX, expiry: '2027-07-15' };

test.each([
  [
    'that the new plan replaces the current one',
    /^max replaces your mini as soon as you pay\.$/,
    MINI,
    MAX_ON_SALE,
  ],
  ['that they already have the plan', /^You already have max until 15 Jul 2027/, MAX_UNTIL_JULY, MAX_ON_SALE],
  [
    "that the plan couldn't be renewed",
    /not be renewed on 15 Jul 2027\.$/,
    { ...MAX_UNTIL_JULY, isOverdue: true },
    MAX_ON_SALE,
  ],
  ['which services they will lose', /You will no longer have ZEE5, Dust and DocuBay\.$/, MAX, SPORTS_ON_SALE],
])('before a purchase, tells the user %s', (_case, expectedText, currentPlan, newPlan) =>
  expect(getPlanSwitchText(currentPlan, newPlan)).toMatch(expectedText),
);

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
])('tells the user that a purchase replaces %s', (_case, platform, expectedText, userPlans) => {
  phone.platform = platform;
  expect(getPlanSwitchText(combinePlansToReplace(userPlans, SPORTS_ON_SALE)!, SPORTS_ON_SALE)).toBe(
    expectedText,
  );
});

const findFreePacksOn = (serviceName: string, userPlans: UserSubscription[]) =>
  findFreePacks(
    { where_to_watch: [{ provider: { name: serviceName }, partner_title_id: 's1' }] },
    userPlans,
    PLANS_ON_SALE,
  );

test.each<[string, UserSubscription[]]>([
  ['a guest', []],
  ['a user with a cancelled plan', [{ ...MINI, status: 'cancelled' }]],
])('offers the free pack to %s', (_case, userPlans) =>
  expect(findFreePacksOn('ShortsTV', userPlans)).toHaveLength(1),
);

test.each<[string, service: string, UserSubscription[], PlatformName?]>([
  ["who wants a title that it doesn't include", 'ZEE5', []],
  ['who had it before', 'ShortsTV', [{ ...FREE, status: 'cancelled' }]],
  ['with a plan', 'ShortsTV', [MINI]],
  ['on an iPhone', 'ShortsTV', [], 'ios'],
])("doesn't offer the free pack to a user %s", (_case, serviceName, userPlans, platform = 'android') => {
  phone.platform = platform;
  expect(findFreePacksOn(serviceName, userPlans)).toEqual([]);
});

const film = { name: 'Chai', where_to_watch: [{ provider: { name: 'ZEE5' }, partner_title_id: 'z1' }] };

function getRefusalText(platform: PlatformName, userPlans: UserSubscription[], titleToWatch?: TitleRecord) {
  phone.platform = platform;
  return getAlreadySubscribedMessage(userPlans, {
    planCode: 'sports',
    planName: 'sports',
    price: 999,
    clientId: 'asha',
    duration: '12 months',
    services: createServices('SonyLIV', 'Fuse+'),
    titleToWatch,
  });
}

test.each<[string, PlatformName, UserSubscription[]]>([
  ['a sports plan whose renewal has failed', 'android', [{ ...SPORTS, isOverdue: true }]],
  ['a sports plan whose renewal has failed', 'ios', [{ ...SPORTS, isOverdue: true }]],
  [
    'a sports plan for another term',
    'android',
    [{ ...SPORTS, plan_code: 'sports-monthly', duration: '1 month' }],
  ],
  [
    'an older sports plan with fewer services',
    'android',
    [{ ...SPORTS, plan_code: 'in-6', providers: createServices('SonyLIV') }],
  ],
  ['a cheaper plan', 'ios', [MINI]],
  ['a more expensive plan', 'android', [MAX]],
  ['a more expensive plan with fewer services', 'ios', [createUserPlan('match', 1999, 'SonyLIV')]],
])('sells the sports plan to a user with %s (%s)', (_case, platform, userPlans) =>
  expect(getRefusalText(platform, userPlans)).toBeUndefined(),
);

test.each<[string, PlatformName, UserSubscription]>([
  ['the same plan', 'android', createUserPlan('sports', 999, 'SonyLIV')],
  ['the same plan with the status "active"', 'ios', { ...SPORTS, status: 'active' }],
  ['the same plan under another code', 'android', { ...SPORTS, plan_code: 'in-7' }],
  [
    'the same plan, whose term is given in days',
    'android',
    { ...SPORTS, plan_code: 'in-7', duration: '365 days' },
  ],
])("doesn't sell the sports plan to a user with %s (%s)", (_case, platform, userPlan) =>
  expect(getRefusalText(platform, [userPlan])).toBe('You already have sports.'),
);

describe('when the user wants to watch a film', () => {
  test.each<[string, PlatformName, UserSubscription[]]>([
    ['no plan', 'android', []],
    ['a cancelled plan that includes the film', 'android', [{ ...MAX, status: 'cancelled' }]],
    ['a free pack that includes the film', 'ios', [createUserPlan('free', 0, 'ZEE5')]],
  ])('sells the sports plan to a user with %s (%s)', (_case, platform, userPlans) =>
    expect(getRefusalText(platform, userPlans, film)).toBeUndefined(),
  );

  test.each<[string, PlatformName, string, UserSubscription[]]>([
    ["the user's plan", 'android', 'Chai is included in your mini.', [MINI]],
    ["the user's plan", 'ios', 'Chai is included in your max.', [MAX]],
    [
      "the cheaper of the user's plans",
      'android',
      'Chai is included in your mini.',
      [createUserPlan('big', 1799, 'SonyLIV'), MINI],
    ],
  ])("doesn't sell the sports plan if %s includes the film (%s)", (_case, platform, message, userPlans) =>
    expect(getRefusalText(platform, userPlans, film)).toBe(message),
  );
});

test.each<[string, UserSubscription[]]>([
  ['a more expensive plan with other services', [MAX]],
  ['a cheaper plan and a more expensive one', [MINI, MAX]],
])("doesn't sell the sports plan on an iPhone to a user with %s", (_case, userPlans) =>
  expect(getRefusalText('ios', userPlans)).toBe("You're already Subscribed with this Number."),
);

test('distinguishes a monthly plan from a yearly one with the same name while both are on sale', () => {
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
