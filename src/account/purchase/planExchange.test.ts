import { afterEach, expect, test, vi } from 'vitest';
import type { SubscriptionPlan, UserSubscription } from '@/constants/records';
import type { PlatformName } from '@/platform/platformName';
import { subscriptionPlanCarsuelData } from '@/store/actions/titles';
import { store } from '@/store/store';
import {
  findBiggerPlans,
  getExchangeText,
  findFreePacks,
  sortByLostServices,
  findPlanInUse,
  findPlanToGiveUp,
  getAlreadyCoveredMessage,
} from './planExchange';

const phone = vi.hoisted(() => ({ name: 'android' as PlatformName }));
vi.mock('@/platform/platformName', () => ({ platformName: () => phone.name }));
afterEach(() => void (phone.name = 'android'));

const createServices = (...names: string[]) => names.map((name) => ({ name }));
const createPlanOnSale = (plan_code: string, price: number, ...names: string[]): SubscriptionPlan => ({
  ...{ plan_code, name: plan_code, free_plan: price === 0, providers: createServices(...names) },
  plan_discount: { price_after_discount: price },
});
const createUserPlan = (plan_code: string, price: number, ...names: string[]): UserSubscription => ({
  ...{ plan_code, name: plan_code, price, free_plan: price === 0, status: 'live' },
  providers: createServices(...names),
});

const CATALOGUE = [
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

test.each<[string, UserSubscription[], string[], PlatformName?]>([
  ['a small plan', [MINI], ['plus', 'max']],
  ['a small plan that cost more than the bigger ones cost now', [{ ...MINI, price: 1999 }], ['plus', 'max']],
  ['the same plan on an iPhone', [{ ...MINI, price: 1999 }], ['plus', 'max'], 'ios'],
  ['a plan with unique services', [SPORTS], []],
  [
    'an expensive old plan with a discontinued service',
    [createUserPlan('old', 1999, 'ZEE5', 'Bioscoop')],
    ['plus', 'max'],
  ],
  ['an old plan with only a discontinued service', [createUserPlan('old', 999, 'Bioscoop')], ['max']],
  [
    'an old plan with all services and a discontinued one',
    [createUserPlan('old', 999, 'ZEE5', 'Dust', 'SonyLIV', 'DocuBay', 'Bioscoop')],
    [],
  ],
  ['the biggest plan', [MAX], []],
  ['the free pack', [FREE], ['mini', 'plus', 'sports', 'max']],
  ['a small plan, for a user whose other plan has the remaining services', [PLUS, SPORTS], []],
  [
    'a small plan, for a user whose other plan ends soon',
    [PLUS, { ...SPORTS, status: 'non_renewing' }],
    ['max'],
  ],
  [
    'a small plan, for a user whose bigger plan ends soon',
    [MINI, { ...PLUS, status: 'non_renewing' }],
    ['max'],
  ],
  ['a small plan, if the App Store lets another plan expire first', [MINI, SPORTS], ['max'], 'ios'],
])('finds the plans that are bigger than %s', (_case, userPlans, biggerCodes, platform = 'android') => {
  phone.name = platform;
  expect(findBiggerPlans(CATALOGUE, userPlans).map(({ plan_code }) => plan_code)).toEqual(biggerCodes);
});

test.each<[string, UserSubscription[], string[], PlatformName?]>([
  ['a small plan', [MINI], ['max', 'sports']],
  ['a small plan and a bigger one that continues', [MINI, PLUS], ['sports', 'max']],
  ['a small plan and a bigger one, which both end', [MINI, PLUS], ['max', 'sports'], 'ios'],
  [
    'an old plan with a discontinued service',
    [createUserPlan('old', 499, 'ZEE5', 'Bioscoop')],
    ['max', 'sports'],
  ],
  ['the free pack', [FREE], ['sports', 'max']],
  ['no plan', [], ['sports', 'max']],
])(
  'puts plans that lose no services first, for a film on SonyLIV and a user with %s',
  (_case, userPlans, expectedOrder, platform = 'android') => {
    phone.name = platform;
    const [max, , , sports] = CATALOGUE;
    expect(sortByLostServices([sports, max], userPlans).map(({ plan_code }) => plan_code)).toEqual(
      expectedOrder,
    );
  },
);

test('explains what happens to the current plan', () => {
  const [max, , , sports] = CATALOGUE;
  expect(getExchangeText(MINI, max)).toBe('max replaces your mini as soon as you pay.');
  const currentPlan = { ...MAX, expiry: '2027-07-15' };
  expect(getExchangeText(currentPlan, max)).toMatch(/^You already have max until 15 Jul 2027/);
  expect(getExchangeText({ ...currentPlan, isOverdue: true }, max)).toMatch(
    /not be renewed on 15 Jul 2027\.$/,
  );
  expect(getExchangeText(MAX, sports)).toMatch(/You will no longer have ZEE5, Dust and DocuBay\.$/);
});

test.each<[PlatformName, UserSubscription[], string]>([
  ['android', [MINI, PLUS, FREE], 'sports replaces your mini as soon as you pay.'],
  [
    'android',
    [PLUS, MINI, FREE],
    'sports replaces your plus as soon as you pay. You will no longer have DocuBay.',
  ],
  [
    'ios',
    [MINI, PLUS, FREE],
    'sports replaces your mini and plus as soon as you pay. You will no longer have ZEE5, Dust and DocuBay.',
  ],
])('names the plans that a purchase on %s ends (%#)', (platform, userPlans, expectedText) => {
  phone.name = platform;
  const [, , , sports] = CATALOGUE;
  expect(getExchangeText(findPlanToGiveUp(userPlans, sports)!, sports)).toBe(expectedText);
});

test.each<[string, UserSubscription[], service: string, isOffered: boolean, PlatformName?]>([
  ['a guest', [], 'ShortsTV', true],
  ['a user with a cancelled plan', [{ ...MINI, status: 'cancelled' }], 'ShortsTV', true],
  ["a user who wants a title that it doesn't play", [], 'ZEE5', false],
  ['a user who has had it before', [{ ...FREE, status: 'cancelled' }], 'ShortsTV', false],
  ['a user with a plan', [MINI], 'ShortsTV', false],
  ['a guest on an iPhone', [], 'ShortsTV', false, 'ios'],
])(
  'offers the free pack only to users who can get it: %s',
  (_case, userPlans, serviceName, isOffered, platform = 'android') => {
    phone.name = platform;
    const shortFilm = { where_to_watch: [{ provider: { name: serviceName }, partner_title_id: 's1' }] };
    expect(findFreePacks(shortFilm, userPlans, CATALOGUE)).toHaveLength(isOffered ? 1 : 0);
  },
);

const film = { name: 'Chai', where_to_watch: [{ provider: { name: 'ZEE5' }, partner_title_id: 'z1' }] };
const ALREADY_SUBSCRIBED = "You're already Subscribed with this Number.";

test.each<[string, PlatformName, UserSubscription[], wantsFilm: boolean, string | undefined]>([
  ['no plan', 'android', [], true, undefined],
  ['the same plan', 'android', [createUserPlan('sports', 999, 'SonyLIV')], false, 'You already have sports.'],
  [
    'the same plan with the status "active"',
    'ios',
    [{ ...SPORTS, status: 'active' }],
    false,
    'You already have sports.',
  ],
  ['the same plan, whose renewal has failed', 'android', [{ ...SPORTS, isOverdue: true }], false, undefined],
  ['the same plan, whose renewal has failed', 'ios', [{ ...SPORTS, isOverdue: true }], false, undefined],
  [
    'the same plan under another code',
    'android',
    [{ ...SPORTS, plan_code: 'in-7' }],
    false,
    'You already have sports.',
  ],
  [
    'the same plan, whose term is in days',
    'android',
    [{ ...SPORTS, plan_code: 'in-7', duration: '365 days' }],
    false,
    'You already have sports.',
  ],
  [
    'the same plan for another term',
    'android',
    [{ ...SPORTS, plan_code: 'sports-monthly', duration: '1 month' }],
    false,
    undefined,
  ],
  [
    'an older plan of that name with fewer services',
    'android',
    [{ ...SPORTS, plan_code: 'in-6', providers: createServices('SonyLIV') }],
    false,
    undefined,
  ],
  ['a plan that plays the film', 'android', [MINI], true, 'Chai is included in your mini.'],
  ['a plan that plays the film', 'ios', [MAX], true, 'Chai is included in your max.'],
  [
    'two plans, the smaller of which plays the film',
    'android',
    [createUserPlan('big', 1799, 'SonyLIV'), MINI],
    true,
    'Chai is included in your mini.',
  ],
  ['a cancelled plan', 'android', [{ ...MAX, status: 'cancelled' }], true, undefined],
  ['a free pack that plays the film', 'ios', [createUserPlan('free', 0, 'ZEE5')], true, undefined],
  ['a smaller plan', 'ios', [MINI], false, undefined],
  ['a bigger plan', 'android', [MAX], false, undefined],
  ['a bigger plan, which the App Store lets expire first', 'ios', [MAX], false, ALREADY_SUBSCRIBED],
  ['a bigger plan and a smaller one', 'ios', [MINI, MAX], false, ALREADY_SUBSCRIBED],
  ['a smaller plan that cost more', 'ios', [createUserPlan('match', 1999, 'SonyLIV')], false, undefined],
])(
  'sells a plan only to users who need it: a user with %s (%s)',
  (_case, platform, userPlans, wantsFilm, message) => {
    phone.name = platform;
    const selection = {
      ...{ planCode: 'sports', planName: 'sports', price: 999, clientId: 'asha' },
      duration: '12 months',
      services: createServices('SonyLIV', 'Fuse+'),
    };
    expect(getAlreadyCoveredMessage(userPlans, { ...selection, title: wantsFilm ? film : undefined })).toBe(
      message,
    );
  },
);

test('lets monthly subscribers switch to the yearly plan if the catalogue has no terms', () => {
  const monthly = { ...createPlanOnSale('monthly', 99, 'SonyLIV'), name: 'Plus' };
  const yearly = { ...createPlanOnSale('yearly', 999, 'SonyLIV'), name: 'Plus' };
  const userPlans = [{ ...createUserPlan('monthly', 99, 'SonyLIV'), name: 'Plus', duration: '1 month' }];
  store.dispatch(subscriptionPlanCarsuelData([monthly, yearly]));
  expect([findPlanInUse(userPlans, monthly), findPlanInUse(userPlans, yearly)]).toEqual([
    userPlans[0],
    undefined,
  ]);
  store.dispatch(subscriptionPlanCarsuelData([yearly]));
  expect(findPlanInUse(userPlans, yearly)).toBe(userPlans[0]);
});
