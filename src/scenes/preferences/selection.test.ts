import { expect, test } from 'vitest';
import { selectionReducer, type Selection, type SelectionEvent } from './selection';

type Option = { _id: string };
const [a, b, c, d] = ['a', 'b', 'c', 'd'].map((_id): Option => ({ _id }));
const OPTIONS = [a, b, c];

const applyEvents = (
  initialSelection: Selection<Option>,
  events: SelectionEvent<Option>[],
  { availableOptions = OPTIONS } = {},
) =>
  events.reduce(
    (selection, event) => selectionReducer(selection, event, { availableOptions, idField: '_id' }),
    initialSelection,
  );
const NOTHING_SELECTED = { selected: [], isSelectAllOn: false };
const tap = (option: Option) => ({ type: 'optionPressed', option }) as const;
const TOGGLE_ALL = { type: 'selectAllPressed' } as const;
const OPTIONS_LOADED = { type: 'optionsLoaded' } as const;

test.each([
  [
    'deselects an option even if the tapped record is a copy',
    [tap(a), tap(b), tap({ ...a })],
    { selected: [b], isSelectAllOn: false },
  ],
  [
    'turns "Select All" on when every option is selected',
    [tap(a), tap(b), tap(c)],
    { selected: OPTIONS, isSelectAllOn: true },
  ],
  [
    'turns "Select All" off when an option is deselected',
    [TOGGLE_ALL, tap(b)],
    { selected: [a, c], isSelectAllOn: false },
  ],
  [
    'deselects everything when "Select All" is turned off',
    [TOGGLE_ALL, TOGGLE_ALL],
    { selected: [], isSelectAllOn: false },
  ],
  [
    '"Select All" keeps selected options that are yet to load',
    [tap(d), TOGGLE_ALL],
    { selected: [a, b, c, d], isSelectAllOn: true },
  ],
  [
    'leaves "Select All" off if the selection includes an option that is yet to load',
    [tap(d), tap(a), tap(b), tap(c)],
    { selected: [d, a, b, c], isSelectAllOn: false },
  ],
  [
    'leaves "Select All" off if the selection is as long as the list but misses an option',
    [tap(a), tap(b), tap(d)],
    { selected: [a, b, d], isSelectAllOn: false },
  ],
  [
    'adds saved options to the selection',
    [tap(a), { type: 'optionsPreselected', options: [b, a] }],
    { selected: [a, b], isSelectAllOn: false },
  ],
  [
    "applies the user's changes to a saved choice that arrives late",
    [
      { type: 'optionsPreselected', options: [a, b] },
      tap(b),
      tap(c),
      { type: 'choiceInStoreChanged', previous: [a, b], current: [b, d] },
    ],
    { selected: [d, c], isSelectAllOn: false },
  ],
])('%s', (_case, events, selection) =>
  expect(applyEvents(NOTHING_SELECTED, events as SelectionEvent<Option>[])).toEqual(selection),
);

test('selects newly loaded options only while "Select All" is on', () => {
  const nextPage = { availableOptions: [...OPTIONS, d] };
  expect(
    applyEvents({ selected: OPTIONS, isSelectAllOn: true }, [OPTIONS_LOADED], nextPage).selected,
  ).toEqual([a, b, c, d]);
  expect(applyEvents({ selected: [a], isSelectAllOn: false }, [OPTIONS_LOADED], nextPage).selected).toEqual([
    a,
  ]);
});

test('keeps the selection while the list is empty during a reload', () =>
  expect(
    applyEvents({ selected: OPTIONS, isSelectAllOn: true }, [OPTIONS_LOADED], { availableOptions: [] })
      .selected,
  ).toEqual(OPTIONS));

test('treats duplicates of an option as one option', () => {
  const withRepeatedOption = { availableOptions: [a, b, { ...a }] };
  expect(applyEvents(NOTHING_SELECTED, [TOGGLE_ALL], withRepeatedOption)).toEqual({
    selected: [a, b],
    isSelectAllOn: true,
  });
  expect(applyEvents(NOTHING_SELECTED, [TOGGLE_ALL, tap(a)], withRepeatedOption)).toEqual({
    selected: [b],
    isSelectAllOn: false,
  });
});

test('keeps "Select All" off if there are no options', () =>
  expect(applyEvents(NOTHING_SELECTED, [TOGGLE_ALL], { availableOptions: [] })).toEqual(NOTHING_SELECTED));
