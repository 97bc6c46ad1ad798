import { expect, test } from 'vitest';
import { getPartnerOffer } from './partnerOffer';

const createPlan = (plan_code: string, price?: number, services = ['ZEE5']) => ({
  plan_code,
  providers: services.map((name) => ({ name })),
  plan_discount: { price_after_discount: price },
});

test.each([
  ['the cheapest plan', [createPlan('a', 499), createPlan('b', 99), createPlan('c', 300)], 'b'],
  ['the last of equally cheap plans', [createPlan('a', 99), createPlan('b', 99), createPlan('c', 300)], 'b'],
  [
    'a plan with a price rather than one without',
    [createPlan('a'), createPlan('b', 99), createPlan('c')],
    'b',
  ],
  ['nothing if there are no plans', [], undefined],
])('offers %s', (_case, plans, code) => {
  expect(getPartnerOffer(plans, { name: 'ZEE5' })?.plan.plan_code).toBe(code);
});

const plansOnSale = [
  { ...createPlan('free', 0, ['ZEE5', 'Dust']), free_plan: true },
  createPlan('mini', 349, ['ZEE5']),
  createPlan('plus', 799, ['zee5', 'Sun NXT']),
  { plan_code: 'bare' },
];

test("spells the service's name as the plan does", () => {
  const offer = getPartnerOffer(plansOnSale, { name: 'Zee' }, 'https://s/subscriptions/zee5/');
  expect(offer?.service).toEqual({ name: 'ZEE5' });
});

test.each([
  ['its name, ignoring case', { name: 'Zee5' }, undefined, ['mini', 'plus']],
  [
    'its link, even if its name matches no plan',
    { name: 'Zee' },
    'https://s/subscriptions/zee5/',
    ['mini', 'plus'],
  ],
  ['its name if its link matches no plan', { name: 'Sun NXT' }, 'https://s/subscriptions/sun-nxt/', ['plus']],
])("finds a service's paid plans by %s", (_case, record, link, codes) => {
  expect(getPartnerOffer(plansOnSale, record, link)?.uniquePlans.map(({ plan_code }) => plan_code)).toEqual(
    codes,
  );
});

test.each([
  ['that only the free pack includes', { name: 'Dust' }],
  ['without a name', {}],
])('offers nothing for a service %s', (_case, record) => {
  expect(getPartnerOffer(plansOnSale, record)).toBeUndefined();
});
