import { expect, test } from 'vitest';
import { waysOnCard } from '@/account/plans/watching';
import type { SubscriptionPlan, TitleRecord, UserSubscription } from '@/constants/records';
import { watchLabel, wayToWatch } from './watchNowRule';

const plan: UserSubscription = { status: 'live', price: 499, providers: [{ name: 'SonyLIV' }] };
const planWith = (...names: string[]): SubscriptionPlan[] => [
  { plan_code: 'big', providers: names.map((name) => ({ name })) },
];
const wayFor = (title: TitleRecord, own?: UserSubscription, onSale = planWith('ZEE5', 'SonyLIV')) =>
  wayToWatch(title, waysOnCard(title, own ? [own] : [], onSale));

test.each([
  // Services that aren't part of a plan
  ['Tarang', undefined, 'Watch on TARANG'],
  ['Tarang', plan, 'Watch on TARANG'],
  ['Tarang, Lumora', plan, 'Watch Options'],
  ['', undefined, 'Watch Options'],
  // Partner services, in any spelling, alone or with others
  ['zee5', undefined, 'Subscribe to watch'],
  ['Tarang, ZEE5', { ...plan, free_plan: true }, 'Subscribe to watch'],
  ['ZEE5', plan, 'Upgrade to watch'],
  ['ZEE5, sonyliv', plan, 'Watch Now'],
])('labels a title on "%s", for plan %s', (services, own, label) => {
  const names = services.split(', ').filter(Boolean);
  const title = { where_to_watch: names.map((name) => ({ provider: { name } })) };
  expect(watchLabel(wayFor(title, own), title)).toBe(label);
});

test('handles titles without services, and entries without a provider', () => {
  expect(wayFor({}, plan)).toBe('chooseService');
  expect(wayFor({ where_to_watch: [{}] }, { ...plan, providers: [{}] })).toBe('atTheService');
});

test('offers a plan only if one on sale includes the title', () => {
  const title = { where_to_watch: [{ provider: { name: 'ZEE5' } }] };
  expect(wayFor(title, plan, planWith('ZEE5'))).toBe('upgrade');
  expect(wayFor(title, plan, planWith('Sun NXT'))).toBe('atTheService');
});

test("doesn't ask users to pay for free titles, on partner services or elsewhere", () => {
  const [zee, sony] = ['ZEE5', 'SonyLIV'].map((name) => ({ provider: { name }, partner_title_id: 'p' }));
  const free = { provider: { name: 'YouTube' }, subscription_type: 'free' };
  expect(wayFor({ where_to_watch: [zee, free] })).toBe('free');
  expect(wayFor({ where_to_watch: [{ ...zee, subscription_type: 'free' }] }, plan)).toBe('free');
  expect(wayFor({ where_to_watch: [sony, free] }, plan)).toBe('play');
  expect(wayFor({ where_to_watch: [zee, { ...free, available_from: '2999-01-01' }] })).toBe('subscribe');
});
