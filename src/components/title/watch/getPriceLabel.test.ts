import { expect, test } from 'vitest';
import { getPriceLabel } from './getPriceLabel';

test.each([
  ['rent', '₹49', '₹49'],
  ['rent', '49.00', '₹49'],
  ['rent', 49.5, '₹49.50'],
  ['subscription', '₹99 a month', '₹99 a month'],
  ['free', 0, 'Free'],
])('labels a "%s" option with the price %j as %j', (subscription_type, price, label) =>
  expect(getPriceLabel({ subscription_type, price })).toBe(label),
);

test('shows no price for a title that comes with a subscription', () => {
  expect(getPriceLabel({ subscription_type: 'subscription', price: 0 })).toBe('');
  expect(getPriceLabel({ subscription_type: 'subscription' })).toBe('');
});
