import { expect, test } from 'vitest';
import { getPlanChip } from './planChip';

const NOW = Date.parse('2024-05-10T12:00:00Z');
const hoursFromNow = (hours: number) => new Date(NOW + hours * 60 * 60 * 1000).toISOString();

test.each([
  ['offers a plan to a user without one', undefined, { kind: 'offer' }],
  [
    'shows the days left on a free pack',
    { free_plan: true, expiry: hoursFromNow(29) },
    { kind: 'freePack', daysLeft: 1 },
  ],
  [
    'offers a plan on the last day of a free pack',
    { name: 'One', free_plan: true, expiry: hoursFromNow(23) },
    { kind: 'offer' },
  ],
  [
    'offers a plan to a user whose free pack has no end date',
    { name: 'One', plan_code: 'strimzo_one' },
    { kind: 'offer' },
  ],
  [
    'shows the name of a paid plan',
    { name: 'Gold', price: 99, plan_code: 'g1' },
    { kind: 'plan', name: 'Gold', code: 'g1' },
  ],
  [
    'shows the name of a plan paid for with a coupon',
    { name: 'Gold', price: 0, free_plan: false, plan_code: 'g1', expiry: hoursFromNow(240) },
    { kind: 'plan', name: 'Gold', code: 'g1' },
  ],
  ['offers a plan to a user whose paid plan has no name', { price: 99 }, { kind: 'offer' }],
])('%s', (_case, plan, chip) => expect(getPlanChip(plan, NOW)).toEqual(chip));
