import { expect, test, vi } from 'vitest';
import type { ProviderRecord, UserSubscription } from '@/constants/records';

vi.mock('@react-navigation/native', () => ({}));
const { chooseBetterPlan, findPlanFromMergedAccount } = await import('./guestPlan');

const createPlan = (...serviceNames: string[]) => ({
  name: serviceNames.join(),
  providers: serviceNames.map((name): ProviderRecord => ({ name })),
});

test.each([
  [
    "keeps the current plan if it has more services than the guest's",
    'current',
    createPlan('SonyLIV', 'ZEE5'),
    createPlan('ZEE5'),
  ],
  [
    "keeps the current plan if it has the same services as the guest's",
    'current',
    createPlan('ZEE5'),
    createPlan('ZEE5'),
  ],
  [
    "switches to the guest's plan if it has more services",
    'bought',
    createPlan('ZEE5'),
    createPlan('SonyLIV', 'ZEE5'),
  ],
  [
    'lets the user choose a plan if each has a service that the other lacks',
    undefined,
    createPlan('Dust', 'ZEE5'),
    createPlan('SonyLIV', 'ZEE5'),
  ],
  [
    "lets the user choose a plan if the guest's is no longer on sale",
    undefined,
    createPlan('ZEE5'),
    undefined,
  ],
])('%s', (_case, choice, currentPlan, guestPlan) =>
  expect(chooseBetterPlan(currentPlan, guestPlan)).toBe(choice),
);

const LIVE_PLAN = { plan_code: 'plus', status: 'live' };
const SHEET_OPENED_AT = Date.parse('2026-05-01T12:00:00Z');

const findGuestPlan = (guestPlanId: string | undefined, userPlan: UserSubscription) =>
  findPlanFromMergedAccount(
    { planCode: 'plus', planName: 'Plus', guestsPlan: guestPlanId, openAt: SHEET_OPENED_AT },
    [userPlan],
  );

test.each([
  ['ID', 's1', { ...LIVE_PLAN, subscription_id: 's1' }],
  ['ID, even if its code differs', 's1', { ...LIVE_PLAN, subscription_id: 's1', plan_code: 'plus_in' }],
  ['name if its ID is unknown', '', { ...LIVE_PLAN, plan_code: 'plus_in', name: 'Plus' }],
  ['code if its ID is unknown', '', { ...LIVE_PLAN, subscription_id: 's2' }],
])("recognises a guest's plan in the user's account by its %s", (_case, guestPlanId, userPlan) =>
  expect(findGuestPlan(guestPlanId, userPlan)).toBe(userPlan),
);

test.each([
  ['with a different ID', 's1', { ...LIVE_PLAN, subscription_id: 's2' }],
  ['that was bought much earlier', '', { ...LIVE_PLAN, purchase_date: '2026-03-10T12:00:00Z' }],
  ['that has ended', 's1', { ...LIVE_PLAN, subscription_id: 's1', status: 'cancelled' }],
])("doesn't mistake a plan %s for the guest's", (_case, guestPlanId, userPlan) =>
  expect(findGuestPlan(guestPlanId, userPlan)).toBeUndefined(),
);

test('finds no guest plan if the guest never got one', () =>
  expect(findGuestPlan(undefined, { ...LIVE_PLAN, subscription_id: 's2' })).toBeUndefined());
