import { expect, test, vi } from 'vitest';
import type { ProviderRecord } from '@/constants/records';

vi.mock('@react-navigation/native', () => ({}));
const { chooseBetterPlan, findMergedPlan } = await import('./guestPlan');

const createPlan = (...names: string[]) => ({
  name: names.join(),
  providers: names.map((name): ProviderRecord => ({ name })),
});

test.each([
  ['has more services', createPlan('SonyLIV', 'ZEE5'), createPlan('ZEE5'), 'current'],
  ['has the same services', createPlan('ZEE5'), createPlan('ZEE5'), 'current'],
  ['has fewer services', createPlan('ZEE5'), createPlan('SonyLIV', 'ZEE5'), 'bought'],
  ['has other services', createPlan('Dust', 'ZEE5'), createPlan('SonyLIV', 'ZEE5'), undefined],
  ['competes with a discontinued one', createPlan('ZEE5'), undefined, undefined],
])("picks the plan to keep when the account's plan %s", (_case, currentPlan, boughtPlan, planToKeep) =>
  expect(chooseBetterPlan(currentPlan, boughtPlan)).toBe(planToKeep),
);

const LIVE = { plan_code: 'plus', status: 'live' };
const PAID_AT = Date.parse('2026-05-01T12:00:00Z');

test.each([
  ['has the ID of the guest’s', { ...LIVE, subscription_id: 's1' }, 's1', true],
  [
    'has the ID of the guest’s, but another code',
    { ...LIVE, subscription_id: 's1', plan_code: 'plus_in' },
    's1',
    true,
  ],
  [
    'has the name of the guest’s, whose ID is unknown',
    { ...LIVE, plan_code: 'plus_in', name: 'Plus' },
    '',
    true,
  ],
  ['has a different ID than the guest’s', { ...LIVE, subscription_id: 's2' }, 's1', false],
  ['has the code of the guest’s, whose ID is unknown', { ...LIVE, subscription_id: 's2' }, '', true],
  [
    'is older than the guest’s, whose ID is unknown',
    { ...LIVE, purchase_date: '2026-03-10T12:00:00Z' },
    '',
    false,
  ],
  ['exists, but the guest never got one', { ...LIVE, subscription_id: 's2' }, undefined, false],
  ['has ended', { ...LIVE, subscription_id: 's1', status: 'cancelled' }, 's1', false],
])(
  "recognises whether the server has merged both accounts: the user's plan %s",
  (_case, userPlan, guestsPlan, isMerged) =>
    expect(
      !!findMergedPlan({ planCode: 'plus', planName: 'Plus', guestsPlan, openAt: PAID_AT }, [userPlan]),
    ).toBe(isMerged),
);
