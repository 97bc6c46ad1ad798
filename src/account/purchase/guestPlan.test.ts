import { expect, test, vi } from 'vitest';
import type { ProviderRecord } from '@/constants/records';

vi.mock('@react-navigation/native', () => ({}));
const { chooseBetterPlan, findMergedPlan } = await import('./guestPlan');

const createPlan = (...names: string[]) => ({
  name: names.join(),
  providers: names.map((name): ProviderRecord => ({ name })),
});

test.each([
  ['has more services', 'current', createPlan('SonyLIV', 'ZEE5'), createPlan('ZEE5')],
  ['has the same services', 'current', createPlan('ZEE5'), createPlan('ZEE5')],
  ['has fewer services', 'bought', createPlan('ZEE5'), createPlan('SonyLIV', 'ZEE5')],
  ['has other services', undefined, createPlan('Dust', 'ZEE5'), createPlan('SonyLIV', 'ZEE5')],
  ["can't be compared, because the guest's plan is discontinued", undefined, createPlan('ZEE5'), undefined],
])("picks the plan to keep when the account's plan %s: %s", (_case, planToKeep, currentPlan, boughtPlan) =>
  expect(chooseBetterPlan(currentPlan, boughtPlan)).toBe(planToKeep),
);

const LIVE = { plan_code: 'plus', status: 'live' };
const SHEET_OPEN_AT = Date.parse('2026-05-01T12:00:00Z');

test.each([
  ['has the ID of the guest’s', true, { ...LIVE, subscription_id: 's1' }, 's1'],
  [
    'has the ID of the guest’s, but another code',
    true,
    { ...LIVE, subscription_id: 's1', plan_code: 'plus_in' },
    's1',
  ],
  [
    'has the name of the guest’s, whose ID is unknown',
    true,
    { ...LIVE, plan_code: 'plus_in', name: 'Plus' },
    '',
  ],
  ['has a different ID than the guest’s', false, { ...LIVE, subscription_id: 's2' }, 's1'],
  ['has the code of the guest’s, whose ID is unknown', true, { ...LIVE, subscription_id: 's2' }, ''],
  [
    'is older than the guest’s, whose ID is unknown',
    false,
    { ...LIVE, purchase_date: '2026-03-10T12:00:00Z' },
    '',
  ],
  [
    'has the same code, although the guest never got a plan',
    false,
    { ...LIVE, subscription_id: 's2' },
    undefined,
  ],
  ['has ended', false, { ...LIVE, subscription_id: 's1', status: 'cancelled' }, 's1'],
])(
  "recognises a guest's plan that the server has moved to the user's account: a plan that %s (recognised: %s)",
  (_case, isMerged, userPlan, guestsPlan) =>
    expect(
      !!findMergedPlan({ planCode: 'plus', planName: 'Plus', guestsPlan, openAt: SHEET_OPEN_AT }, [userPlan]),
    ).toBe(isMerged),
);
