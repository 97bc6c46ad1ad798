import { expect, test } from 'vitest';
import { selectionReducer, type Selection, type SelectionEvent } from './selection';

type Option = { _id: string; from?: string };
const [a, b, c, d] = ['a', 'b', 'c', 'd'].map((_id): Option => ({ _id }));
const OFFERED = [a, b, c];

const after = (start: Selection<Option>, events: SelectionEvent<Option>[], { offered = OFFERED } = {}) =>
  events.reduce(
    (selection, event) => selectionReducer(selection, event, { offered, identity: '_id' }),
    start,
  );
const none = { chosen: [], isAll: false };
const tap = (option: Option) => ({ type: 'tapped', option }) as const;
const SWITCH = { type: 'allSwitched' } as const;
const GROWN = { type: 'listGrown' } as const;

test.each([
  [
    'a second tap takes an option out, whichever record it came with',
    [tap(a), tap(b), tap({ ...a })],
    [b],
    false,
  ],
  ['the last missing option turns the switch on', [tap(a), tap(b), tap(c)], OFFERED, true],
  ['one option less turns it off', [SWITCH, tap(b)], [a, c], false],
  ['the switch takes everything out again', [SWITCH, SWITCH], [], false],
  ['the switch keeps who is not on the list yet', [tap(d), SWITCH], [a, b, c, d], true],
  ['more than the list has are not everything', [tap(d), tap(a), tap(b), tap(c)], [d, a, b, c], false],
  ['as many others are not everything', [tap(a), tap(b), tap(d)], [a, b, d], false],
  [
    'what comes from elsewhere joins what is ticked',
    [tap(a), { type: 'brought', options: [b, a] }],
    [a, b],
    false,
  ],
  [
    'what has been ticked and taken out changes the choice that comes late',
    [
      { type: 'brought', options: [a, b] },
      tap(b),
      tap(c),
      { type: 'corrected', before: [a, b], now: [b, d] },
    ],
    [d, c],
    false,
  ],
])('%s', (_case, events, chosen, isAll) =>
  expect(after(none, events as SelectionEvent<Option>[])).toEqual({ chosen, isAll }),
);

test('selects the options of a further page only if everything is selected', () => {
  const grown = { offered: [...OFFERED, d] };
  expect(after({ chosen: OFFERED, isAll: true }, [GROWN], grown).chosen).toEqual([a, b, c, d]);
  expect(after({ chosen: [a], isAll: false }, [GROWN], grown).chosen).toEqual([a]);
  // The list is empty while it reloads.
  expect(after({ chosen: OFFERED, isAll: true }, [GROWN], { offered: [] }).chosen).toEqual(OFFERED);
});

test('selects a repeated option only once, and deselects it with one tap', () => {
  const repeated = { offered: [a, b, { ...a }] };
  expect(after(none, [SWITCH], repeated)).toEqual({ chosen: [a, b], isAll: true });
  expect(after(none, [SWITCH, tap(a)], repeated)).toEqual({ chosen: [b], isAll: false });
});

test('keeps the switch off if there are no options', () =>
  expect(after(none, [SWITCH], { offered: [] })).toEqual(none));
