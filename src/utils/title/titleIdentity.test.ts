import { expect, test } from 'vitest';
import {
  createMembershipCheck,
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
  ['one has a single ID, which matches', { strimzo_id: '1' }],
])('every rule matches two titles if %s', (_case, other) =>
  expect(MATCHERS.filter((matches) => matches(TITLE, other))).toEqual(MATCHERS),
);

test.each([
  ['_id', { _id: 'a', strimzo_id: '2' }, [isSameTitle, isSameTitleByEitherId]],
  ['strimzo_id', { _id: 'b', strimzo_id: '1' }, [isSameTitleByStrimzoId, isSameTitleByEitherId]],
])('the same %s is enough for rules that prefer that ID or accept any', (_id, other, expected) =>
  expect(MATCHERS.filter((matches) => matches(TITLE, other))).toEqual(expected),
);

test.each([
  ['one has a single ID, which differs', { _id: 'b' }],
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
    expect(createMembershipCheck([{ _id: 'other', strimzo_id: 'other' }, entry])(title)).toBe(isFound);
  },
);
