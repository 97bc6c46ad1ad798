import { expect, test } from 'vitest';
import type { UserSubscription } from '@/constants/records';
import { HOUR } from '@/utils/dates';
import { isRenewalOverdue, isActivePlan } from './planStatus';

const NOW = Date.parse('2026-03-10T12:00:00Z');
const hoursFromNow = (hours: number) => new Date(NOW + hours * HOUR).toISOString();

test.each<[string, boolean, UserSubscription]>([
  ['a live plan is active', true, { status: 'live', expiry: hoursFromNow(240) }],
  ['a live plan is still active if its renewal is late', true, { status: 'live', expiry: hoursFromNow(-2) }],
  [
    "a plan that won't renew is active until it ends",
    true,
    { status: 'non_renewing', expiry: hoursFromNow(1) },
  ],
  [
    "a plan that won't renew is not active after its expiry date",
    false,
    { status: 'non_renewing', expiry: hoursFromNow(-1) },
  ],
  [
    'a plan that was cancelled before its expiry date is not active',
    false,
    { status: 'cancelled', expiry: hoursFromNow(240) },
  ],
])('%s', (_case, isActive, plan) => expect(isActivePlan(plan, NOW)).toBe(isActive));

test.each<[string, boolean, UserSubscription, serverTime: number]>([
  ['is overdue if it is over three days late', true, { status: 'live', expiry: hoursFromNow(-80) }, NOW],
  ["isn't overdue if it is only a day late", false, { status: 'live', expiry: hoursFromNow(-30) }, NOW],
  [
    "isn't overdue if the server's time is unknown",
    false,
    { status: 'live', expiry: hoursFromNow(-80) },
    NaN,
  ],
  ["isn't overdue if the plan has no expiry date", false, { status: 'live' }, NOW],
  [
    "isn't overdue if the user has cancelled the plan",
    false,
    { status: 'non_renewing', expiry: hoursFromNow(-80) },
    NOW,
  ],
])('a renewal %s', (_case, isOverdue, plan, serverTime) =>
  expect(isRenewalOverdue(plan, serverTime)).toBe(isOverdue),
);
