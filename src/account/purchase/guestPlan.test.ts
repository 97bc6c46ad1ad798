import { expect, test, vi } from 'vitest';
import type { ProviderRecord } from '@/constants/records';

vi.mock('@react-navigation/native', () => ({}));
const { betterPlan, findMergedPlan } = await import('./guestPlan');

const plan = (...names: string[]) => ({
  name: names.join(),
  providers: names.map((name): ProviderRecord => ({ name })),
});

test.each([
  ['has more', plan('SonyLIV', 'ZEE5'), plan('ZEE5'), 'present'],
  ['has the same', plan('ZEE5'), plan('ZEE5'), 'present'],
  ['has less', plan('ZEE5'), plan('SonyLIV', 'ZEE5'), 'bought'],
  ['has something else', plan('Dust', 'ZEE5'), plan('SonyLIV', 'ZEE5'), undefined],
  ['meets one that is no longer sold', plan('ZEE5'), undefined, undefined],
])("picks the plan to keep when the account's plan %s", (_what, present, bought, better) =>
  expect(betterPlan(present, bought)).toBe(better),
);

const LIVE = { plan_code: 'plus', status: 'live' };
const PAID_AT = Date.parse('2026-05-01T12:00:00Z');

test.each([
  ['is the guest’s', { ...LIVE, subscription_id: 's1' }, 's1', true],
  [
    'is the guest’s, under another code',
    { ...LIVE, subscription_id: 's1', plan_code: 'plus_in' },
    's1',
    true,
  ],
  ['may be the guest’s, under another code', { ...LIVE, plan_code: 'plus_in', name: 'Plus' }, '', true],
  ['is another one of the same kind', { ...LIVE, subscription_id: 's2' }, 's1', false],
  ['may be the guest’s', { ...LIVE, subscription_id: 's2' }, '', true],
  ['is older than the guest’s', { ...LIVE, purchase_date: '2026-03-10T12:00:00Z' }, '', false],
  ['was there before the guest had any', { ...LIVE, subscription_id: 's2' }, undefined, false],
  ['has ended', { ...LIVE, subscription_id: 's1', status: 'cancelled' }, 's1', false],
])(
  "tells whether the server has merged both accounts when the user's plan %s",
  (_what, own, guestsPlan, isJoined) =>
    expect(!!findMergedPlan({ planCode: 'plus', planName: 'Plus', guestsPlan, openAt: PAID_AT }, [own])).toBe(
      isJoined,
    ),
);
