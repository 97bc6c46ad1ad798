import { expect, test } from 'vitest';
import { priceText } from './price';

test.each([
  [499, '499'],
  [548.9000000000001, '548.90'],
  [0, '0'],
  ['149.999', '150'],
  [' ₹99 ', '₹99'],
  ['', ''],
  [undefined, ''],
])('the price %j reads %j', (price, text) => expect(priceText(price)).toBe(text));
