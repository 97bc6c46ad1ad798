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
  [[], true, false, false],
  [{}, false, true, false],
  ['', false, false, true],
  [null, false, false, false],
  [undefined, false, false, false],
  [0, false, false, false],
  [[0], false, false, false],
  [{ a: undefined }, false, false, false],
  [' ', false, false, false],
])(
  'checks whether %j is an empty array (%s), object (%s) or string (%s)',
  (value, isArray, isObject, isString) => {
    expect([isEmptyArray(value), isEmptyObject(value), isEmptyString(value)]).toEqual([
      isArray,
      isObject,
      isString,
    ]);
  },
);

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
