import { afterEach, expect, test, vi } from 'vitest';
import type { SubscriptionPlan, UserSubscription } from '@/constants/records';
import type { PlatformName } from '@/platform/platformName';
import { subscriptionPlanCarsuelData } from '@/store/actions/titles';
import { store } from '@/store/store';
import {
  biggerPlans,
  exchangeText,
  freePacksFor,
  leastLossFirst,
  planInUse,
  planToGiveUp,
  alreadyCoveredMessage,
} from './planExchange';

const phone = vi.hoisted(() => ({ name: 'android' as PlatformName }));
vi.mock('@/platform/platformName', () => ({ platformName: () => phone.name }));
afterEach(() => void (phone.name = 'android'));

const services = (...names: string[]) => names.map((name) => ({ name }));
const onSale = (plan_code: string, price: number, ...names: string[]): SubscriptionPlan => ({
  ...{ plan_code, name: plan_code, free_plan: price === 0, providers: services(...names) },
  plan_discount: { price_after_discount: price },
});
const owned = (plan_code: string, price: number, ...names: string[]): UserSubscription => ({
  ...{ plan_code, name: plan_code, price, free_plan: price === 0, status: 'live' },
  providers: services(...names),
});

const CATALOGUE = [
  onSale('max', 1799, 'ZEE5', 'Dust', 'SonyLIV', 'DocuBay'),
  onSale('free', 0, 'ShortsTV'),
  onSale('mini', 349, 'zee5', 'Dust'),
  onSale('sports', 999, 'SonyLIV', 'Fuse+'),
  onSale('plus', 799, 'ZEE5', 'Dust', 'DocuBay'),
];

const [MINI, PLUS, SPORTS, MAX] = [
  owned('mini', 349, 'ZEE5', 'Dust'),
  owned('plus', 799, 'ZEE5', 'Dust', 'DocuBay'),
  owned('sports', 999, 'SonyLIV', 'Fuse+'),
  owned('max', 1799, 'ZEE5', 'Dust', 'SonyLIV', 'DocuBay'),
];
const FREE = owned('free', 0, 'ShortsTV');

test.each<[string, UserSubscription[], string[], PlatformName?]>([
  ['a small plan', [MINI], ['plus', 'max']],
  ['a small plan that was dearer than the bigger ones are now', [{ ...MINI, price: 1999 }], ['plus', 'max']],
  ['the same on an iPhone', [{ ...MINI, price: 1999 }], ['plus', 'max'], 'ios'],
  ['a plan with services that no other has', [SPORTS], []],
  [
    'an old plan with a service that is no longer sold, and was dear',
    [owned('old', 1999, 'ZEE5', 'Bioscoop')],
    ['plus', 'max'],
  ],
  ['an old plan with that service alone', [owned('old', 999, 'Bioscoop')], ['max']],
  [
    'an old plan with all others and that service',
    [owned('old', 999, 'ZEE5', 'Dust', 'SonyLIV', 'DocuBay', 'Bioscoop')],
    [],
  ],
  ['the biggest plan', [MAX], []],
  ['the free pack', [FREE], ['mini', 'plus', 'sports', 'max']],
  ['a small plan beside one that has what is missing', [PLUS, SPORTS], []],
  ['a small plan beside one that soon ends', [PLUS, { ...SPORTS, status: 'non_renewing' }], ['max']],
  ['a small plan beside a bigger one that soon ends', [MINI, { ...PLUS, status: 'non_renewing' }], ['max']],
  ['a small plan, while the App Store would wait for another', [MINI, SPORTS], ['max'], 'ios'],
])('finds the plans that are bigger than %s', (_case, own, bigger, name = 'android') => {
  phone.name = name;
  expect(biggerPlans(CATALOGUE, own).map(({ plan_code }) => plan_code)).toEqual(bigger);
});

test.each<[string, UserSubscription[], string[], PlatformName?]>([
  ['a small plan', [MINI], ['max', 'sports']],
  ['a small plan beside one that stays and has all of it', [MINI, PLUS], ['sports', 'max']],
  ['the same two, which both end', [MINI, PLUS], ['max', 'sports'], 'ios'],
  ['an old plan with a service that neither has', [owned('old', 499, 'ZEE5', 'Bioscoop')], ['max', 'sports']],
  ['the free pack', [FREE], ['sports', 'max']],
  ['no plan', [], ['sports', 'max']],
])(
  'puts plans that lose no services first, for a film on SonyLIV and a user with %s',
  (_case, own, order, name = 'android') => {
    phone.name = name;
    const [max, , , sports] = CATALOGUE;
    expect(leastLossFirst([sports, max], own).map(({ plan_code }) => plan_code)).toEqual(order);
  },
);

test('tells users which services they lose with another plan', () => {
  const [bigger, , , sports] = CATALOGUE;
  expect(exchangeText(MINI, bigger)).toBe('max replaces your mini as soon as you pay.');
  const present = { ...MAX, expiry: '2027-07-15' };
  expect(exchangeText(present, bigger)).toMatch(/^You already have max until 15 Jul 2027/);
  expect(exchangeText({ ...present, isOverdue: true }, bigger)).toMatch(/not be renewed on 15 Jul 2027\.$/);
  expect(exchangeText(MAX, sports)).toMatch(/You will no longer have ZEE5, Dust and DocuBay\.$/);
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
])('tells which of several active plans end, on %s: %#', (name, own, text) => {
  phone.name = name;
  const [, , , sports] = CATALOGUE;
  expect(exchangeText(planToGiveUp(own, sports)!, sports)).toBe(text);
});

test.each<[string, UserSubscription[], service: string, isOffered: boolean, PlatformName?]>([
  ['a guest', [], 'ShortsTV', true],
  ['somebody whose plan has ended', [{ ...MINI, status: 'cancelled' }], 'ShortsTV', true],
  ['somebody who wants what it does not play', [], 'ZEE5', false],
  ['somebody who has had it', [{ ...FREE, status: 'cancelled' }], 'ShortsTV', false],
  ['somebody with a plan', [MINI], 'ShortsTV', false],
  ['somebody with an iPhone', [], 'ShortsTV', false, 'ios'],
])('knows whether to offer the free pack to %s', (_who, own, name, isOffered, phoneName = 'android') => {
  phone.name = phoneName;
  const short = { where_to_watch: [{ provider: { name }, partner_title_id: 's1' }] };
  expect(freePacksFor(short, own, CATALOGUE)).toHaveLength(isOffered ? 1 : 0);
});

const film = { name: 'Chai', where_to_watch: [{ provider: { name: 'ZEE5' }, partner_title_id: 'z1' }] };
const ALREADY = "You're already Subscribed with this Number.";

test.each<[string, PlatformName, UserSubscription[], wantsFilm: boolean, string | undefined]>([
  ['no plan', 'android', [], true, undefined],
  ['the plan itself', 'android', [owned('sports', 999, 'SonyLIV')], false, 'You already have sports.'],
  [
    'the plan itself, which the server calls active',
    'ios',
    [{ ...SPORTS, status: 'active' }],
    false,
    'You already have sports.',
  ],
  [
    'the plan itself, whose renewal has failed',
    'android',
    [{ ...SPORTS, isOverdue: true }],
    false,
    undefined,
  ],
  ['the plan itself, whose renewal has failed', 'ios', [{ ...SPORTS, isOverdue: true }], false, undefined],
  [
    'the plan itself, under another code',
    'android',
    [{ ...SPORTS, plan_code: 'in-7' }],
    false,
    'You already have sports.',
  ],
  [
    'the plan itself, whose year is told in days',
    'android',
    [{ ...SPORTS, plan_code: 'in-7', duration: '365 days' }],
    false,
    'You already have sports.',
  ],
  [
    'the same plan for another time',
    'android',
    [{ ...SPORTS, plan_code: 'sports-monthly', duration: '1 month' }],
    false,
    undefined,
  ],
  [
    'an older one of that name, with less',
    'android',
    [{ ...SPORTS, plan_code: 'in-6', providers: services('SonyLIV') }],
    false,
    undefined,
  ],
  ['a plan that plays the film', 'android', [MINI], true, 'Chai is included in your mini.'],
  ['a plan that plays the film', 'ios', [MAX], true, 'Chai is included in your max.'],
  [
    'two plans, of which the smaller plays the film',
    'android',
    [owned('big', 1799, 'SonyLIV'), MINI],
    true,
    'Chai is included in your mini.',
  ],
  ['a plan that has ended', 'android', [{ ...MAX, status: 'cancelled' }], true, undefined],
  ['a free pack that plays the film', 'ios', [owned('free', 0, 'ZEE5')], true, undefined],
  ['a smaller plan', 'ios', [MINI], false, undefined],
  ['a bigger plan', 'android', [MAX], false, undefined],
  ['a bigger plan, which the App Store would let run out first', 'ios', [MAX], false, ALREADY],
  ['the same beside a smaller one that was bought since', 'ios', [MINI, MAX], false, ALREADY],
  ['a smaller plan that was dearer', 'ios', [owned('match', 1999, 'SonyLIV')], false, undefined],
])('knows whether to sell a plan to a user with %s (%s)', (_case, name, own, wantsFilm, news) => {
  phone.name = name;
  const wish = {
    ...{ planCode: 'sports', planName: 'sports', price: 999, clientId: 'asha' },
    duration: '12 months',
    services: services('SonyLIV', 'Fuse+'),
  };
  expect(alreadyCoveredMessage(own, { ...wish, title: wantsFilm ? film : undefined })).toBe(news);
});

test('lets monthly subscribers switch to the yearly plan if the catalogue has no durations', () => {
  const monthly = { ...onSale('monthly', 99, 'SonyLIV'), name: 'Plus' };
  const yearly = { ...onSale('yearly', 999, 'SonyLIV'), name: 'Plus' };
  const own = [{ ...owned('monthly', 99, 'SonyLIV'), name: 'Plus', duration: '1 month' }];
  store.dispatch(subscriptionPlanCarsuelData([monthly, yearly]));
  expect([planInUse(own, monthly), planInUse(own, yearly)]).toEqual([own[0], undefined]);
  store.dispatch(subscriptionPlanCarsuelData([yearly]));
  expect(planInUse(own, yearly)).toBe(own[0]);
});
