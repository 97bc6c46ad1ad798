import { expect, test } from 'vitest';
import {
  createListLookup,
  isSameTitle,
  isSameTitleByStrimzoId,
  removeDuplicates,
  isSameTitleByEitherId,
  type TitleIds,
} from './titleIdentity';

const TITLE: TitleIds = { _id: 'a', strimzo_id: '1' };

const MATCHERS = [isSameTitle, isSameTitleByStrimzoId, isSameTitleByEitherId];

test.each([
  ['all their IDs are the same', { ...TITLE }],
  ['one has a single ID, and the other shares it', { strimzo_id: '1' }],
])('every rule matches two titles if %s', (_case, other) =>
  expect(MATCHERS.filter((matches) => matches(TITLE, other))).toEqual(MATCHERS),
);

test.each([
  ['_id', { _id: 'a', strimzo_id: '2' }, [isSameTitle, isSameTitleByEitherId]],
  ['strimzo_id', { _id: 'b', strimzo_id: '1' }, [isSameTitleByStrimzoId, isSameTitleByEitherId]],
])('titles that share only their %s match unless the rule prefers the other ID', (_case, other, expected) =>
  expect(MATCHERS.filter((matches) => matches(TITLE, other))).toEqual(expected),
);

test.each([
  ['one has a single ID, and the other has a different one', { _id: 'b' }],
  ['the _id of one is the strimzo_id of the other', { _id: '1' }],
  ['the IDs of one are empty', { _id: '', strimzo_id: '' }],
  ['one is missing', undefined],
])('no rule matches two titles if %s', (_case, other) =>
  expect(MATCHERS.filter((matches) => matches(TITLE, other))).toEqual([]),
);

test.each([
  ['a list with the same title twice', [TITLE, { ...TITLE }], [], [TITLE]],
  ['a list with a title that is already known', [{ _id: 'a' }], [TITLE], []],
  [
    'a list of titles that share only some IDs',
    [TITLE, { _id: 'b', strimzo_id: '1' }, { _id: 'b' }],
    [],
    [TITLE, { _id: 'b', strimzo_id: '1' }],
  ],
  [
    'a list of titles without IDs',
    [{ name: 'Kadal' }, { name: 'Neer' }, { name: 'Kadal' }],
    [],
    [{ name: 'Kadal' }, { name: 'Neer' }],
  ],
] as [string, object[], object[], object[]][])(
  'removes duplicates from %s',
  (_case, entries, knownEntries, expected) =>
    expect(removeDuplicates(entries, knownEntries)).toEqual(expected),
);

test.each([
  [
    'matches an entry with the same strimzo_id but another _id',
    { strimzo_id: '1', _id: 'x' },
    { strimzo_id: '1', _id: 'y' },
    true,
  ],
  [
    "doesn't match an entry with the same _id but another strimzo_id",
    { strimzo_id: '1', _id: 'x' },
    { strimzo_id: '2', _id: 'x' },
    false,
  ],
  ["matches an entry whose strimzo_id is the title's _id", { _id: '1' }, { strimzo_id: '1' }, true],
  ["matches an entry whose _id is the title's strimzo_id", { strimzo_id: '1', _id: 'x' }, { _id: '1' }, true],
  [
    "doesn't match an entry with the same _id if only the title has a strimzo_id",
    { strimzo_id: '1', _id: 'x' },
    { _id: 'x' },
    false,
  ],
  ['matches an entry with the same _id if neither has a strimzo_id', { _id: 'x' }, { _id: 'x' }, true],
  ["doesn't match an entry without IDs", { strimzo_id: '1' }, {}, false],
] as [string, TitleIds, TitleIds, boolean][])(
  "in the user's own lists, a title %s",
  (_case, title, entry, isFound) => {
    expect(createListLookup([{ _id: 'other', strimzo_id: 'other' }, entry])(title)).toBe(isFound);
  },
);
