import { expect, test } from 'vitest';
import {
  commaSeparatedValues,
  uniqueNames,
  getTitleSize,
  isEmptyArray,
  isEmptyObject,
  isEmptyString,
} from './values';

test.each([
  ['an empty array', [], 'isEmptyArray'],
  ['an empty object', {}, 'isEmptyObject'],
  ['an empty string', '', 'isEmptyString'],
  ['null', null, 'none of them'],
  ['undefined', undefined, 'none of them'],
  ['the number 0', 0, 'none of them'],
  ['an array with an entry', [0], 'none of them'],
  ['an object with an undefined field', { a: undefined }, 'none of them'],
  ['a space', ' ', 'none of them'],
])('of the checks for empty values, %s passes $2', (_case, value, expected) => {
  const passedChecks = [isEmptyArray, isEmptyObject, isEmptyString].filter((isEmpty) => isEmpty(value));
  expect(passedChecks.map(({ name }) => name).join() || 'none of them').toBe(expected);
});

test('joins one field of all entries with commas, even if values are missing', () => {
  expect(commaSeparatedValues([{ id: 1 }, {}, { id: 3 }])).toBe('1,,3');
  expect(commaSeparatedValues([{ _id: 'a' }, { _id: 'b' }], '_id')).toBe('a,b');
  expect(commaSeparatedValues()).toBe('');
});

test('formats the number of titles, but not zero', () =>
  expect([0, 1, 2].map((length) => getTitleSize(Array(length)))).toEqual(['', '1 Title', '2 Titles']));

test.each([
  [['short_film', 'Short Film', 'Drama'], 'short_film, Drama'],
  [[undefined, 'ZEE5', 'Zee5', 'DUST'], ', ZEE5, DUST'],
])('removes duplicates from %j', (words, expected) => expect(uniqueNames(words).join(', ')).toBe(expected));
