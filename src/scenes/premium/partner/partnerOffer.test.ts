import { expect, test } from 'vitest';
import { getPartnerOffer } from './partnerOffer';

const plan = (plan_code: string, price?: number, services = ['ZEE5'], free_plan = false) => ({
  plan_code,
  free_plan,
  providers: services.map((name) => ({ name })),
  plan_discount: { price_after_discount: price },
});

test.each([
  ['the cheapest', [plan('a', 499), plan('b', 99), plan('c', 300)], 'b'],
  ['the last of equally cheap ones', [plan('a', 99), plan('b', 99), plan('c', 300)], 'b'],
  ['one with a price before one without', [plan('a'), plan('b', 99), plan('c')], 'b'],
  ['none without plans', [], undefined],
])('offers %s', (_which, plans, code) => {
  expect(getPartnerOffer(plans, { name: 'ZEE5' })?.plan.plan_code).toBe(code);
});

const catalogue = [
  plan('free', 0, ['ZEE5', 'Dust'], true),
  plan('mini', 349, ['ZEE5']),
  plan('plus', 799, ['zee5', 'Sun NXT']),
  { plan_code: 'bare' },
];

test('names the service as the plan does, whatever its link calls it', () => {
  const offer = getPartnerOffer(catalogue, { name: 'Zee' }, 'https://s/subscriptions/zee5/');
  expect(offer?.service).toEqual({ name: 'ZEE5' });
});

test.each([
  ['by its name in any case', { name: 'Zee5' }, undefined, ['mini', 'plus']],
  [
    'by the link, whatever the record says',
    { name: 'Zee' },
    'https://s/subscriptions/zee5/',
    ['mini', 'plus'],
  ],
  [
    'by its name when the link names none we know',
    { name: 'Sun NXT' },
    'https://s/subscriptions/sun-nxt/',
    ['plus'],
  ],
  ['that only the free pack has', { name: 'Dust' }, undefined, undefined],
  ['without a name', {}, undefined, undefined],
])('looks up plans for a service %s', (_how, partner, link, codes) => {
  expect(getPartnerOffer(catalogue, partner, link)?.uniquePlans.map(({ plan_code }) => plan_code)).toEqual(
    codes,
  );
});
