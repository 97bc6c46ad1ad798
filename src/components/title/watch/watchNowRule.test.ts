import { expect, test } from 'vitest';
import { watchLabel, wayToWatch } from './watchNowRule';

const plan = { providers: [{ name: 'SonyLIV' }] };

test.each([
  // Services that do not come with a plan; whether they are active does not matter here.
  ['Tarang', false, undefined, 'Watch on TARANG'],
  ['Tarang', true, plan, 'Watch on TARANG'],
  ['Tarang, Lumora', true, plan, 'Watch Options'],
  ['', false, undefined, 'Watch Options'],
  // Partners, in any spelling and in any company
  ['zee5', false, undefined, 'Subscribe to watch'],
  ['Tarang, ZEE5', false, plan, 'Subscribe to watch'],
  ['ZEE5', true, plan, 'Upgrade to watch'],
  ['ZEE5', true, undefined, 'Upgrade to watch'],
  ['ZEE5, sonyliv', true, plan, 'Watch Now'],
])('offered by "%s", with a plan: %s', (services, hasPlan, currentPlan, label) => {
  const names = services.split(', ').filter(Boolean);
  const title = { where_to_watch: names.map((name) => ({ provider: { name, status: false } })) };
  expect(watchLabel(wayToWatch(title, hasPlan, currentPlan), title)).toBe(label);
});

test('a title without offers, or an offer without a service, breaks nothing', () => {
  expect(wayToWatch({}, true, plan)).toBe('chooseService');
  expect(wayToWatch({ where_to_watch: [{}] }, true, { providers: [{}] })).toBe('atTheService');
});
