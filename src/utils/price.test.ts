import { expect, test } from 'vitest';
import { isSameTerm, formatPrice, formatPlanTerm } from './price';

test.each([
  [499, '499'],
  [548.9000000000001, '548.90'],
  [0, '0'],
  ['149.999', '150'],
  [' ₹99 ', '₹99'],
])('formats the price %j as %j', (price, text) => expect(formatPrice(price)).toBe(text));

test('formats an empty or missing price as an empty string', () =>
  expect(['', undefined].map((price) => formatPrice(price))).toEqual(['', '']));

test.each([
  ['a year', 'yr', ['1 year', '12 months', '365 days', '52 weeks', 'Yearly', 'annual', 'P1Y', 'year']],
  ['a month', 'month', ['1 month', '1-month', '1 Month(s)', ' Monthly ', 'month', 'P1M', '1 Month Plan']],
  ['three months', '3 months', ['3 Months', '3months', 'quarterly', 'P3M']],
  ['six months', '6 months', ['6 months', 'Half-Yearly']],
  ['a week', 'week', ['1 week', 'weekly', 'P1W']],
  ['thirty days', '30 days', ['30 days', '30-day', 'P30D', '30 Days Validity', 30, '30']],
  ['a day', 'day', ['1 day', 'daily']],
  ['two years', '2 years', ['2 years', 'P2Y']],
  [
    'an unclear term',
    'yr',
    [undefined, '', 1, 3, '12', '0 months', 'lifetime', 'one season', 'weekend', 'match'],
  ],
])('formats %s as "%s": %j', (_case, text, terms) =>
  expect(terms.map((term) => formatPlanTerm({ duration: term }))).toEqual(terms.map(() => text)),
);

test.each([
  [
    '1 year',
    ['1 Year', '12 months', '365 days', 365, '366', 'annual', 'P1Y'],
    ['1 month', '2 years', 'lifetime'],
  ],
  ['1 month', ['monthly', '30 days', 30, '31 days'], ['28 days', '3 months', '1 week']],
  ['quarterly', ['3 months', '90 days', '92'], ['6 months']],
  ['lifetime', ['lifetime'], ['1 year', 'season']],
])('"%s" is the same term as %j, but not as %j', (term, same, others) => {
  expect(same.filter((other) => !isSameTerm(term, other))).toEqual([]);
  expect(others.filter((other) => isSameTerm(term, other))).toEqual([]);
});
