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
  ['one id, and it fits', { strimzo_id: '1' }, true, true, true],
  ['one id, and it does not fit', { _id: 'b' }, false, false, false],
  ['ids that only fit crosswise', { _id: '1' }, false, false, false],
  ['empty ids', { _id: '', strimzo_id: '' }, false, false, false],
  ['nothing', undefined, false, false, false],
])('compares two records with %s', (_what, other, usual, strimzoFirst, anyId) => {
  expect([isSameTitle(A, other), isSameTitleByStrimzoId(A, other), sharesAnyId(A, other)]).toEqual([
    usual,
    strimzoFirst,
    anyId,
  ]);
});

test.each([
  ['one that comes twice', [A, { ...A }], [], [A]],
  ['one that is there already', [{ _id: 'a' }], [A], []],
  ['one that another record in between is not', [A, { _id: 'b', strimzo_id: '1' }, { _id: 'b' }], [], 2],
  ['some without any id', [{ name: 'Kadal' }, { name: 'Neer' }, { name: 'Kadal' }], [], 2],
] as [string, object[], object[], object[] | number][])(
  'finds new entries: %s',
  (_which, entries, known, left) => {
    const found = removeDuplicates(entries, known);
    expect(typeof left === 'number' ? found.length : found).toEqual(left);
  },
);

test.each([
  [
    'by strimzo_id, whatever the _id says',
    { strimzo_id: '1', _id: 'x' },
    { strimzo_id: '1', _id: 'y' },
    true,
  ],
  [
    'not by _id when both have a strimzo_id',
    { strimzo_id: '1', _id: 'x' },
    { strimzo_id: '2', _id: 'x' },
    false,
  ],
  ['by the old _id that became a strimzo_id', { _id: '1' }, { strimzo_id: '1' }, true],
  ['by the strimzo_id that an old entry has as _id', { strimzo_id: '1', _id: 'x' }, { _id: '1' }, true],
  ['not by _id alone when the title has both ids', { strimzo_id: '1', _id: 'x' }, { _id: 'x' }, false],
  ['by _id when neither has a strimzo_id', { _id: 'x' }, { _id: 'x' }, true],
  ['not when only one of them has an id', { strimzo_id: '1' }, {}, false],
] as [string, TitleIds, TitleIds, boolean][])(
  "matches titles in the user's own lists: %s",
  (_how, title, entry, isThere) => {
    expect(createTitleLookup([{ _id: 'other', strimzo_id: 'other' }, entry])(title)).toBe(isThere);
  },
);
