import { afterEach, expect, test, vi } from 'vitest';
import type { SubscriptionPlan, UserSubscription } from '@/constants/records';
import type { PlatformName } from '@/platform/platformName';
import { biggerPlans, exchangeText, leastLossFirst, whyNotToPay } from './planExchange';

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

test.each([
  ['a small plan', owned('mini', 349, 'ZEE5', 'Dust'), ['plus', 'max']],
  ['a small plan that was dear', owned('mini', 900, 'ZEE5', 'Dust'), ['max']],
  ['a plan with services that no other has', owned('sports', 999, 'SonyLIV', 'Fuse+'), []],
  ['the biggest plan', owned('max', 1799, 'ZEE5', 'Dust', 'SonyLIV', 'DocuBay'), []],
  ['the free pack', owned('free', 0, 'ShortsTV'), ['mini', 'plus', 'sports', 'max']],
])('bigger than %s', (_case, present, bigger) =>
  expect(biggerPlans(CATALOGUE, present).map(({ plan_code }) => plan_code)).toEqual(bigger),
);

test.each([
  ['a small plan', owned('mini', 349, 'ZEE5', 'Dust'), ['max', 'sports']],
  ['the free pack', owned('free', 0, 'ShortsTV'), ['sports', 'max']],
  ['no plan', undefined, ['sports', 'max']],
])('plans for a film on SonyLIV, for somebody with %s', (_case, present, order) => {
  const [max, , , sports] = CATALOGUE;
  expect(leastLossFirst([sports, max], present).map(({ plan_code }) => plan_code)).toEqual(order);
});

test('whoever takes another plan hears which services they lose', () => {
  const [max, mini] = [owned('max', 1799, 'ZEE5', 'Dust', 'SonyLIV', 'DocuBay'), owned('mini', 349, 'ZEE5')];
  const [bigger, , , sports] = CATALOGUE;
  expect(exchangeText(mini, bigger)).toBe('max replaces your mini as soon as you pay.');
  expect(exchangeText({ ...max, expiry: '2027-07-15' }, bigger)).toMatch(
    /^You have max already, until 15 Jul 2027/,
  );
  expect(exchangeText(max, sports)).toMatch(/You will no longer have ZEE5, Dust and DocuBay\.$/);
});

const film = { name: 'Chai', where_to_watch: [{ provider: { name: 'ZEE5' }, partner_title_id: 'z1' }] };
const [MINI, MAX] = [owned('mini', 349, 'ZEE5'), owned('max', 1799, 'ZEE5', 'SonyLIV')];
const ALREADY = "You're already Subscribed with this Number.";

test.each<[string, PlatformName, UserSubscription[], wantsFilm: boolean, string | undefined]>([
  ['no plan', 'android', [], true, undefined],
  ['the plan itself', 'android', [owned('sports', 999, 'SonyLIV')], false, 'You have sports already.'],
  ['a plan that plays the film', 'android', [MINI], true, 'Your mini plays Chai.'],
  ['a plan that plays the film', 'ios', [MAX], true, 'Your max plays Chai.'],
  [
    'two plans, of which the smaller plays the film',
    'android',
    [owned('big', 1799, 'SonyLIV'), MINI],
    true,
    'Your mini plays Chai.',
  ],
  ['a plan that has ended', 'android', [{ ...MAX, status: 'cancelled' }], true, undefined],
  ['a free pack that plays the film', 'ios', [owned('free', 0, 'ZEE5')], true, undefined],
  ['a smaller plan', 'ios', [MINI], false, undefined],
  ['a bigger plan', 'android', [MAX], false, undefined],
  ['a bigger plan, which the App Store would let run out first', 'ios', [MAX], false, ALREADY],
])('why not to pay, with %s (%s)', (_case, name, own, wantsFilm, news) => {
  phone.name = name;
  const wish = { planCode: 'sports', planName: 'sports', price: 999, clientId: 'asha' };
  expect(whyNotToPay(own, { ...wish, title: wantsFilm ? film : undefined })).toBe(news);
});
