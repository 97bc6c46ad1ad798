import { expect, test } from 'vitest';
import {
  commaSeparatedValues,
  removeDuplicateNames,
  getTitleSize,
  isEmptyArray,
  isEmptyObject,
  isEmptyString,
} from './values';

test.each([
  ['an empty array counts only as an empty array', [], true, false, false],
  ['an empty object counts only as an empty object', {}, false, true, false],
  ['an empty string counts only as an empty string', '', false, false, true],
  ['null is not empty', null, false, false, false],
  ['a missing value is not empty', undefined, false, false, false],
  ['zero is not empty', 0, false, false, false],
  ['an array with a zero is not empty', [0], false, false, false],
  ['an object with an undefined field is not empty', { a: undefined }, false, false, false],
  ['a space is not empty', ' ', false, false, false],
])('%s', (_case, value, isArray, isObject, isString) => {
  expect([isEmptyArray(value), isEmptyObject(value), isEmptyString(value)]).toEqual([
    isArray,
    isObject,
    isString,
  ]);
});

test('joins one field of all entries with commas, even if values are missing', () => {
  expect(commaSeparatedValues([{ id: 1 }, {}, { id: 3 }])).toBe('1,,3');
  expect(commaSeparatedValues([{ _id: 'a' }, { _id: 'b' }], '_id')).toBe('a,b');
  expect(commaSeparatedValues()).toBe('');
});

test('formats the number of titles, and zero as an empty string', () =>
  expect([0, 1, 2].map((length) => getTitleSize(Array(length)))).toEqual(['', '1 Title', '2 Titles']));

test.each([
  [['short_film', 'Short Film', 'Drama'], 'short_film, Drama'],
  [[undefined, 'ZEE5', 'Zee5', 'DUST'], ', ZEE5, DUST'],
])('removes duplicate names from %j', (words, expected) =>
  expect(removeDuplicateNames(words).join(', ')).toBe(expected),
);
