import { expect, test } from 'vitest';
import { getPlanChip } from './planChip';

const NOW = Date.parse('2024-05-10T12:00:00Z');
const hoursFromNow = (hours: number) => new Date(NOW + hours * 60 * 60 * 1000).toISOString();

test.each([
  ['a user without a plan', undefined, { kind: 'offer' }],
  [
    'a free pack with 29 hours left',
    { free_plan: true, expiry: hoursFromNow(29) },
    { kind: 'freePack', daysLeft: 1 },
  ],
  [
    'a free pack on its last day',
    { name: 'One', free_plan: true, expiry: hoursFromNow(23) },
    { kind: 'offer' },
  ],
  ['a free pack without an end date', { name: 'One', plan_code: 'strimzo_one' }, { kind: 'offer' }],
  ['a paid plan', { name: 'Gold', price: 99, plan_code: 'g1' }, { kind: 'plan', name: 'Gold', code: 'g1' }],
  [
    'a plan paid for with a coupon',
    { name: 'Gold', price: 0, free_plan: false, plan_code: 'g1', expiry: hoursFromNow(240) },
    { kind: 'plan', name: 'Gold', code: 'g1' },
  ],
  ['a paid plan without a name', { price: 99 }, { kind: 'offer' }],
])('returns the chip for %s: $2', (_case, plan, chip) => expect(getPlanChip(plan, NOW)).toEqual(chip));
