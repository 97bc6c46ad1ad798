import { expect, test } from 'vitest';
import { planChip } from './planChip';

const NOW = Date.parse('2024-05-10T12:00:00Z');
const inHours = (hours: number) => new Date(NOW + hours * 60 * 60 * 1000).toISOString();
const premium = { isPremiumUser: true, isExpired: false };

test.each([
  ['nobody', { plan: undefined, ...premium }, { kind: 'offer' }],
  [
    'a trial with 29 hours left',
    { plan: { price: 0, expiry: inHours(29) }, ...premium },
    { kind: 'trial', daysLeft: 1 },
  ],
  [
    'a trial on its last day',
    { plan: { name: 'One', price: 0, expiry: inHours(23) }, ...premium },
    { kind: 'offer' },
  ],
  ['a trial without an end', { plan: { name: 'One', price: 0 }, ...premium }, { kind: 'offer' }],
  [
    'a paid plan',
    { plan: { name: 'Gold', price: 99, plan_code: 'g1' }, ...premium },
    { kind: 'plan', name: 'Gold', code: 'g1' },
  ],
  [
    'an expired plan',
    { plan: { name: 'Gold', price: 99 }, isPremiumUser: true, isExpired: true },
    { kind: 'offer' },
  ],
  [
    'a cancelled plan',
    { plan: { name: 'Gold', price: 99 }, isPremiumUser: false, isExpired: false },
    { kind: 'offer' },
  ],
  ['a plan without a name', { plan: { price: 99 }, ...premium }, { kind: 'offer' }],
])('the chip for %s', (_who, facts, chip) => expect(planChip(facts, NOW)).toEqual(chip));
