import { expect, test } from 'vitest';
import { waysOnCard } from '@/account/plans/watching';
import type { SubscriptionPlan, TitleRecord, UserSubscription } from '@/constants/records';
import { getWatchLabel, getWatchAction } from './watchActions';

const sonyPlan: UserSubscription = { status: 'live', price: 499, providers: [{ name: 'SonyLIV' }] };
const createPlansWith = (...names: string[]): SubscriptionPlan[] => [
  { plan_code: 'big', providers: names.map((name) => ({ name })) },
];
const getActionFor = (
  title: TitleRecord,
  ownPlan?: UserSubscription,
  plansOnSale = createPlansWith('ZEE5', 'SonyLIV'),
) => getWatchAction(title, waysOnCard(title, ownPlan ? [ownPlan] : [], plansOnSale));

test.each([
  // Services that aren't part of a plan
  ['Tarang', undefined, 'Watch on TARANG'],
  ['Tarang', sonyPlan, 'Watch on TARANG'],
  ['Tarang, Lumora', sonyPlan, 'Watch Options'],
  ['', undefined, 'Watch Options'],
  // Partner services, with any capitalization, alone or among others
  ['zee5', undefined, 'Subscribe to watch'],
  ['Tarang, ZEE5', { ...sonyPlan, free_plan: true }, 'Subscribe to watch'],
  ['ZEE5', sonyPlan, 'Upgrade to watch'],
  ['ZEE5, sonyliv', sonyPlan, 'Watch Now'],
])('labels a title on "%s", for plan %s', (services, ownPlan, label) => {
  const names = services.split(', ').filter(Boolean);
  const title = { where_to_watch: names.map((name) => ({ provider: { name } })) };
  expect(getWatchLabel(getActionFor(title, ownPlan), title)).toBe(label);
});

test('handles titles without services or providers', () => {
  expect(getActionFor({}, sonyPlan)).toBe('chooseService');
  expect(getActionFor({ where_to_watch: [{}] }, { ...sonyPlan, providers: [{}] })).toBe('openService');
});

test('offers a plan only if one on sale includes the title', () => {
  const title = { where_to_watch: [{ provider: { name: 'ZEE5' } }] };
  expect(getActionFor(title, sonyPlan, createPlansWith('ZEE5'))).toBe('upgrade');
  expect(getActionFor(title, sonyPlan, createPlansWith('Sun NXT'))).toBe('openService');
});

test("doesn't ask users to pay for free titles", () => {
  const [zee, sony] = ['ZEE5', 'SonyLIV'].map((name) => ({ provider: { name }, partner_title_id: 'p' }));
  const free = { provider: { name: 'YouTube' }, subscription_type: 'free' };
  expect(getActionFor({ where_to_watch: [zee, free] })).toBe('free');
  expect(getActionFor({ where_to_watch: [{ ...zee, subscription_type: 'free' }] }, sonyPlan)).toBe('free');
  expect(getActionFor({ where_to_watch: [sony, free] }, sonyPlan)).toBe('play');
  expect(getActionFor({ where_to_watch: [zee, { ...free, available_from: '2999-01-01' }] })).toBe(
    'subscribe',
  );
});
