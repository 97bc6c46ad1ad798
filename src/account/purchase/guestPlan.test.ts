import { expect, test, vi } from 'vitest';
import type { ProviderRecord } from '@/constants/records';

vi.mock('@react-navigation/native', () => ({}));
const { chooseBetterPlan, findPlanFromMergedAccount } = await import('./guestPlan');

const createPlan = (...serviceNames: string[]) => ({
  name: serviceNames.join(),
  providers: serviceNames.map((name): ProviderRecord => ({ name })),
});

test.each([
  ['has more services', 'current', createPlan('SonyLIV', 'ZEE5'), createPlan('ZEE5')],
  ['has the same services', 'current', createPlan('ZEE5'), createPlan('ZEE5')],
  ['has fewer services', 'bought', createPlan('ZEE5'), createPlan('SonyLIV', 'ZEE5')],
  ['has other services', 'asks the user', createPlan('Dust', 'ZEE5'), createPlan('SonyLIV', 'ZEE5')],
  ["can't be compared, as the guest's is discontinued", 'asks the user', createPlan('ZEE5'), undefined],
])(
  "chooses between a guest's plan and the account's, which %s: %s",
  (_case, choice, currentPlan, boughtPlan) =>
    expect(chooseBetterPlan(currentPlan, boughtPlan) ?? 'asks the user').toBe(choice),
);

const LIVE = { plan_code: 'plus', status: 'live' };
const SHEET_OPENED_AT = Date.parse('2026-05-01T12:00:00Z');

test.each([
  ['recognises the plan by its ID', true, { ...LIVE, subscription_id: 's1' }, 's1'],
  [
    'recognises the plan by its ID, even if its code differs',
    true,
    { ...LIVE, subscription_id: 's1', plan_code: 'plus_in' },
    's1',
  ],
  [
    'recognises the plan by its name if its ID is unknown',
    true,
    { ...LIVE, plan_code: 'plus_in', name: 'Plus' },
    '',
  ],
  ['ignores a plan with a different ID', false, { ...LIVE, subscription_id: 's2' }, 's1'],
  ['recognises the plan by its code if its ID is unknown', true, { ...LIVE, subscription_id: 's2' }, ''],
  [
    'ignores a plan with the same code that was bought much earlier',
    false,
    { ...LIVE, purchase_date: '2026-03-10T12:00:00Z' },
    '',
  ],
  [
    'ignores a plan with the same code if the guest never got a plan',
    false,
    { ...LIVE, subscription_id: 's2' },
    undefined,
  ],
  [
    'ignores a plan with the same ID that has ended',
    false,
    { ...LIVE, subscription_id: 's1', status: 'cancelled' },
    's1',
  ],
])('in the account that the guest signed in to, %s', (_case, isRecognised, userPlan, guestPlanId) =>
  expect(
    !!findPlanFromMergedAccount(
      { planCode: 'plus', planName: 'Plus', guestsPlan: guestPlanId, openAt: SHEET_OPENED_AT },
      [userPlan],
    ),
  ).toBe(isRecognised),
);
