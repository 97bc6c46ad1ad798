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
  ['has other services', 'asks the user', createPlan('Dust', 'ZEE5'), createPlan('SonyLIV', 'ZEE5')],
  ["can't be compared to a discontinued one", 'asks the user', createPlan('ZEE5'), undefined],
])(
  "chooses between a guest's plan and the account's, which %s: %s",
  (_case, choice, currentPlan, boughtPlan) =>
    expect(chooseBetterPlan(currentPlan, boughtPlan) ?? 'asks the user').toBe(choice),
);

const LIVE = { plan_code: 'plus', status: 'live' };
const SHEET_OPEN_AT = Date.parse('2026-05-01T12:00:00Z');

test.each([
  ['same ID', true, { ...LIVE, subscription_id: 's1' }, 's1'],
  ['same ID, different code', true, { ...LIVE, subscription_id: 's1', plan_code: 'plus_in' }, 's1'],
  ['unknown ID, same name', true, { ...LIVE, plan_code: 'plus_in', name: 'Plus' }, ''],
  ['different ID', false, { ...LIVE, subscription_id: 's2' }, 's1'],
  ['unknown ID, same code', true, { ...LIVE, subscription_id: 's2' }, ''],
  [
    'unknown ID, same code, bought much earlier',
    false,
    { ...LIVE, purchase_date: '2026-03-10T12:00:00Z' },
    '',
  ],
  ['same code, although the guest never got a plan', false, { ...LIVE, subscription_id: 's2' }, undefined],
  ['same ID, but ended', false, { ...LIVE, subscription_id: 's1', status: 'cancelled' }, 's1'],
])(
  "recognises the guest's plan in the account that they signed in to: %s (recognised: %s)",
  (_case, isMerged, userPlan, guestPlanId) =>
    expect(
      !!findMergedPlan(
        { planCode: 'plus', planName: 'Plus', guestsPlan: guestPlanId, openAt: SHEET_OPEN_AT },
        [userPlan],
      ),
    ).toBe(isMerged),
);
