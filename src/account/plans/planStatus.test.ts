import { expect, test } from 'vitest';
import type { UserSubscription } from '@/constants/records';
import { HOUR } from '@/utils/dates';
import { hasFailedToRenew, isActivePlan } from './planStatus';

const NOW = Date.parse('2026-03-10T12:00:00Z');
const hoursFromNow = (hours: number) => new Date(NOW + hours * HOUR).toISOString();

test.each<[string, boolean, UserSubscription]>([
  ['a live plan', true, { status: 'live', expiry: hoursFromNow(240) }],
  ['a live plan whose renewal is late', true, { status: 'live', expiry: hoursFromNow(-2) }],
  ["a plan that won't renew", true, { status: 'non_renewing', expiry: hoursFromNow(1) }],
  ["an expired plan that wasn't renewed", false, { status: 'non_renewing', expiry: hoursFromNow(-1) }],
  [
    'a plan that was cancelled before its expiry date',
    false,
    { status: 'cancelled', expiry: hoursFromNow(240) },
  ],
])('treats a plan as active until it ends: %s (active: %s)', (_case, isActive, plan) =>
  expect(isActivePlan(plan, NOW)).toBe(isActive),
);

test.each<[string, boolean, UserSubscription, serverTime: number]>([
  ['three days overdue', true, { status: 'live', expiry: hoursFromNow(-80) }, NOW],
  ['a day overdue', false, { status: 'live', expiry: hoursFromNow(-30) }, NOW],
  [
    'that is overdue, but the server sends no date',
    false,
    { status: 'live', expiry: hoursFromNow(-80) },
    NaN,
  ],
  ['without an expiry date', false, { status: 'live' }, NOW],
  ['cancelled by the user', false, { status: 'non_renewing', expiry: hoursFromNow(-80) }, NOW],
])(
  'treats a renewal as failed once it is three days overdue: a plan %s (failed: %s)',
  (_case, hasFailed, plan, serverTime) => expect(hasFailedToRenew(plan, serverTime)).toBe(hasFailed),
);
