import { expect, test } from 'vitest';
import { subscriptionIds } from './subscriptionIds';

const plus = { plan_code: 'plus', product_id: 'p-plus', subscription_id: 's-plus' };
const mini = { plan_code: 'mini', product_id: 'p-mini', subscription_id: 's-mini' };

test.each([
  ['the plan shown has its own', mini, plus, { product_id: 'p-mini', subscription_id: 's-mini' }],
  [
    'the current plan is the same one',
    { plan_code: 'plus' },
    plus,
    { product_id: 'p-plus', subscription_id: 's-plus' },
  ],
  ['the current plan is another one', { plan_code: 'mini' }, plus, undefined],
  ['there is no plan', {}, undefined, undefined],
])('which subscription ends when %s', (_case, plan, current, ids) =>
  expect(subscriptionIds(plan, current)).toEqual(ids),
);
