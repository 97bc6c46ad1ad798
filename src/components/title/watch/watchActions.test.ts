import { expect, test } from 'vitest';
import { getCardPlanCoverage } from '@/account/plans/planCoverage';
import type { SubscriptionPlan, TitleRecord, UserSubscription } from '@/constants/records';
import { getWatchLabel, getWatchAction } from './watchActions';

const sonyPlan: UserSubscription = { status: 'live', price: 499, providers: [{ name: 'SonyLIV' }] };
const USER_PLANS = {
  'no plan': undefined,
  'a SonyLIV plan': sonyPlan,
  'a free SonyLIV plan': { ...sonyPlan, free_plan: true },
};
const createPlansWith = (...names: string[]): SubscriptionPlan[] => [
  { plan_code: 'big', providers: names.map((name) => ({ name })) },
];
const getActionFor = (
  title: TitleRecord,
  userPlan?: UserSubscription,
  plansOnSale = createPlansWith('ZEE5', 'SonyLIV'),
) => getWatchAction(title, getCardPlanCoverage(title, userPlan ? [userPlan] : [], plansOnSale));

test.each<[userPlan: keyof typeof USER_PLANS, label: string, services: string]>([
  // Services that aren't part of a plan
  ['no plan', 'Watch on TARANG', 'Tarang'],
  ['a SonyLIV plan', 'Watch on TARANG', 'Tarang'],
  ['a SonyLIV plan', 'Watch Options', 'Tarang and Lumora'],
  ['no plan', 'Watch Options', 'no service'],
  // Partner services, with any capitalisation, alone or among others
  ['no plan', 'Subscribe to watch', 'zee5'],
  ['a free SonyLIV plan', 'Subscribe to watch', 'Tarang and ZEE5'],
  ['a SonyLIV plan', 'Upgrade to watch', 'ZEE5'],
  ['a SonyLIV plan', 'Watch Now', 'ZEE5 and sonyliv'],
])('a user with %s sees "%s" for a title on %s', (userPlan, label, services) => {
  const names = services === 'no service' ? [] : services.split(' and ');
  const title = { where_to_watch: names.map((name) => ({ provider: { name } })) };
  expect(getWatchLabel(getActionFor(title, USER_PLANS[userPlan]), title)).toBe(label);
});

test('finds an action for titles and plans without service names', () => {
  expect(getActionFor({}, sonyPlan)).toBe('chooseService');
  expect(getActionFor({ where_to_watch: [{}] }, { ...sonyPlan, providers: [{}] })).toBe('openService');
});

test('offers a plan only if one on sale includes the title', () => {
  const title = { where_to_watch: [{ provider: { name: 'ZEE5' } }] };
  expect(getActionFor(title, sonyPlan, createPlansWith('ZEE5'))).toBe('upgrade');
  expect(getActionFor(title, sonyPlan, createPlansWith('Sun NXT'))).toBe('openService');
});

test("doesn't ask users to pay for a title that is already free", () => {
  const [zee, sony] = ['ZEE5', 'SonyLIV'].map((name) => ({ provider: { name }, partner_title_id: 'p' }));
  const freeOption = { provider: { name: 'YouTube' }, subscription_type: 'free' };
  expect(getActionFor({ where_to_watch: [zee, freeOption] })).toBe('watchFree');
  expect(getActionFor({ where_to_watch: [{ ...zee, subscription_type: 'free' }] }, sonyPlan)).toBe(
    'watchFree',
  );
  expect(getActionFor({ where_to_watch: [sony, freeOption] }, sonyPlan)).toBe('play');
  expect(getActionFor({ where_to_watch: [zee, { ...freeOption, available_from: '2999-01-01' }] })).toBe(
    'subscribe',
  );
});
