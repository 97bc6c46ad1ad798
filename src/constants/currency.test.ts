import { expect, test } from 'vitest';
import { getCurrencyCode, getCurrencySymbol, normaliseRupeeSign } from './currency';

test.each([
  ['₹', '₹', 'INR'],
  ['INR', '₹', 'INR'],
  ['Rs. ', '₹', 'INR'],
  ['rs', '₹', 'INR'],
  ['&#8377;', '₹', 'INR'],
  ['&#x20B9;', '₹', 'INR'],
  ['usd', '$', 'USD'],
  ['&pound;', '£', 'GBP'],
  ['AED', 'AED ', 'AED'],
  ['AED ', 'AED ', 'AED'],
])('converts the currency "%s" to the symbol "%s" and the code "%s"', (input, symbol, code) => {
  expect(getCurrencySymbol(input)).toBe(symbol);
  expect(getCurrencyCode(symbol)).toBe(code);
});

test('returns no symbol and no code for an empty currency', () =>
  expect([getCurrencySymbol(''), getCurrencyCode('')]).toEqual(['', '']));

test.each([
  ['Rs. 99 a month', '₹99 a month'],
  ['INR1,799', '₹1,799'],
  ['&#8377; 49', '₹49'],
])('formats the price "%s" as "%s"', (input, price) => expect(normaliseRupeeSign(input)).toBe(price));

test('doesn\'t mistake the end of "hrs" for a rupee sign', () =>
  expect(normaliseRupeeSign('For 3 hrs 49')).toBe('For 3 hrs 49'));
