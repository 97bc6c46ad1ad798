import { expect, test } from 'vitest';
import {
  createInListCheck,
  isSameTitle,
  isSameTitleByStrimzoId,
  removeDuplicates,
  sharesAnyId,
  type TitleIds,
} from './titleIdentity';

const A: TitleIds = { _id: 'a', strimzo_id: '1' };

test.each([
  ['one with the same IDs', 'same', 'same', 'same', { _id: 'a', strimzo_id: '1' }],
  ['one that only shares its _id', 'same', 'different', 'same', { _id: 'a', strimzo_id: '2' }],
  ['one that only shares its strimzo_id', 'different', 'same', 'same', { _id: 'b', strimzo_id: '1' }],
  ['one with a single, matching ID', 'same', 'same', 'same', { strimzo_id: '1' }],
  ['one with a single, different ID', 'different', 'different', 'different', { _id: 'b' }],
  ["one whose _id equals the title's strimzo_id", 'different', 'different', 'different', { _id: '1' }],
  ['one with empty IDs', 'different', 'different', 'different', { _id: '', strimzo_id: '' }],
  ['a missing one', 'different', 'different', 'different', undefined],
])(
  'a title and %s are: %s by default, %s by strimzo_id first, %s by any ID',
  (_case, byDefault, byStrimzoIdFirst, byAnyId, other) => {
    const results = [isSameTitle(A, other), isSameTitleByStrimzoId(A, other), sharesAnyId(A, other)];
    expect(results).toEqual([byDefault, byStrimzoIdFirst, byAnyId].map((result) => result === 'same'));
  },
);

test.each([
  ['a list with the same title twice', [A, { ...A }], [], [A]],
  ['a list with a known title', [{ _id: 'a' }], [A], []],
  ['a list of titles that share only some IDs', [A, { _id: 'b', strimzo_id: '1' }, { _id: 'b' }], [], 2],
  ['a list of titles without IDs', [{ name: 'Kadal' }, { name: 'Neer' }, { name: 'Kadal' }], [], 2],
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
  ["doesn't match an entry without IDs", { strimzo_id: '1' }, {}, false],
] as [string, TitleIds, TitleIds, boolean][])(
  "in the user's own lists, %s",
  (_case, title, entry, isFound) => {
    expect(createInListCheck([{ _id: 'other', strimzo_id: 'other' }, entry])(title)).toBe(isFound);
  },
);
