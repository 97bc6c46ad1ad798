import { expect, test } from 'vitest';
import {
  createTitleLookup,
  isSameTitle,
  isSameTitleByStrimzoId,
  removeDuplicates,
  sharesAnyId,
  type TitleIds,
} from './titleIdentity';

const A: TitleIds = { _id: 'a', strimzo_id: '1' };

test.each([
  //                                                   usual  strimzo first  any id
  ['the same ids', { _id: 'a', strimzo_id: '1' }, /**/ true, true, true],
  ['only the _id in common', { _id: 'a', strimzo_id: '2' }, true, false, true],
  ['only the strimzo_id in common', { _id: 'b', strimzo_id: '1' }, false, true, true],
  ['a single id that matches', { strimzo_id: '1' }, true, true, true],
  ['a single id that differs', { _id: 'b' }, false, false, false],
  ['an _id that equals the strimzo_id', { _id: '1' }, false, false, false],
  ['empty ids', { _id: '', strimzo_id: '' }, false, false, false],
  ['no second record', undefined, false, false, false],
])('compares two records with %s', (_case, other, usual, strimzoFirst, anyId) => {
  expect([isSameTitle(A, other), isSameTitleByStrimzoId(A, other), sharesAnyId(A, other)]).toEqual([
    usual,
    strimzoFirst,
    anyId,
  ]);
});

test.each([
  ['a list with the same title twice', [A, { ...A }], [], [A]],
  ['a list with a known title', [{ _id: 'a' }], [A], []],
  ['a list of titles that share only some ids', [A, { _id: 'b', strimzo_id: '1' }, { _id: 'b' }], [], 2],
  ['a list of titles without ids', [{ name: 'Kadal' }, { name: 'Neer' }, { name: 'Kadal' }], [], 2],
] as [string, object[], object[], object[] | number][])(
  'removes duplicates from %s',
  (_case, entries, knownEntries, expected) => {
    const newEntries = removeDuplicates(entries, knownEntries);
    expect(typeof expected === 'number' ? newEntries.length : newEntries).toEqual(expected);
  },
);

test.each([
  [
    'matches by strimzo_id even if the _id differs',
    { strimzo_id: '1', _id: 'x' },
    { strimzo_id: '1', _id: 'y' },
    true,
  ],
  [
    "doesn't match by _id if both have a strimzo_id",
    { strimzo_id: '1', _id: 'x' },
    { strimzo_id: '2', _id: 'x' },
    false,
  ],
  ["matches an _id with the entry's strimzo_id", { _id: '1' }, { strimzo_id: '1' }, true],
  ["matches a strimzo_id with the entry's _id", { strimzo_id: '1', _id: 'x' }, { _id: '1' }, true],
  [
    "doesn't match by _id if only the title has a strimzo_id",
    { strimzo_id: '1', _id: 'x' },
    { _id: 'x' },
    false,
  ],
  ['matches by _id if neither has a strimzo_id', { _id: 'x' }, { _id: 'x' }, true],
  ["doesn't match an entry without ids", { strimzo_id: '1' }, {}, false],
] as [string, TitleIds, TitleIds, boolean][])(
  "in the user's own lists, %s",
  (_case, title, entry, isFound) => {
    expect(createTitleLookup([{ _id: 'other', strimzo_id: 'other' }, entry])(title)).toBe(isFound);
  },
);
