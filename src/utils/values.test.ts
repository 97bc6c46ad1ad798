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
  ['only `isEmptyArray` accepts an empty array', [], [isEmptyArray]],
  ['only `isEmptyObject` accepts an empty object', {}, [isEmptyObject]],
  ['only `isEmptyString` accepts an empty string', '', [isEmptyString]],
  ['null is not empty', null, []],
  ['a missing value is not empty', undefined, []],
  ['zero is not empty', 0, []],
  ['an array with a zero is not empty', [0], []],
  ['an object with an undefined field is not empty', { a: undefined }, []],
  ['a space is not empty', ' ', []],
])('%s', (_case, value, passedChecks) =>
  expect([isEmptyArray, isEmptyObject, isEmptyString].filter((isEmpty) => isEmpty(value))).toEqual(
    passedChecks,
  ),
);

test('joins one field of all entries with commas, even if values are missing', () => {
  expect(commaSeparatedValues([{ id: 1 }, {}, { id: 3 }])).toBe('1,,3');
  expect(commaSeparatedValues([{ _id: 'a' }, { _id: 'b' }], '_id')).toBe('a,b');
  expect(commaSeparatedValues()).toBe('');
});

test.each([
  [0, ''],
  [1, '1 Title'],
  [2, '2 Titles'],
])('formats a title count of %i as "%s"', (length, text) => expect(getTitleSize(Array(length))).toBe(text));

test.each([
  [['short_film', 'Short Film', 'Drama'], 'short_film, Drama'],
  [[undefined, 'ZEE5', 'Zee5', 'DUST'], ', ZEE5, DUST'],
])('removes duplicate names from %j', (words, expected) =>
  expect(removeDuplicateNames(words).join(', ')).toBe(expected),
);
