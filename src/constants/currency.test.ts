import { expect, test } from 'vitest';
import { getCurrencyCode, getCurrencySymbol, withRupeeSign } from './currency';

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
  ['', '', ''],
])('shows the currency %j as %j, and names it %s for the gateway', (written, sign, code) => {
  expect(getCurrencySymbol(written)).toBe(sign);
  expect(getCurrencyCode(sign)).toBe(code);
});

test.each([
  ['Rs. 99 a month', '₹99 a month'],
  ['INR1,799', '₹1,799'],
  ['&#8377; 49', '₹49'],
  ['For 3 hrs 49', 'For 3 hrs 49'],
])('writes the price %s as %s', (written, price) => expect(withRupeeSign(written)).toBe(price));
