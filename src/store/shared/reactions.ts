import type { TitleRecord } from '@/constants/records';
import { isRecord } from '@/constants/shapes';
import {
  hasSameStrimzoId,
  isSameTitle,
  isSameTitleByStrimzoId,
  sharesAnyId,
  type TitleMatcher,
} from '@/utils/title/titleIdentity';
import { removeAt } from './lists';

const REACTIONS = [
  'ADD_TO_WATCHLIST',
  'REMOVE_FROM_WATCHLIST',
  'LIKE_MOVIE',
  'REMOVE_LIKE',
  'DISLIKE_MOVIE',
  'REMOVE_DISLIKE_MOVIE',
  'HIDE_MOVIE',
  'UNHIDE_MOVIE',
] as const;
export type Reaction = (typeof REACTIONS)[number];

export const isReaction = (type: string): type is Reaction => REACTIONS.some((reaction) => reaction === type);

const MARKS: Record<string, Partial<TitleRecord>> = {
  'W+': { addedToWatchList: true },
  'W-': { addedToWatchList: false },
  'L+': { liked: true, disliked: false },
  'l+': { liked: true },
  'L-': { liked: false },
  'D+': { disliked: true, liked: false },
  'd+': { disliked: true },
  'D-': { disliked: false },
  'H+': { hidden: true },
  'H-': { hidden: false },
};

/**
 * What a reaction does to its title in each list. Besides the marks, "insert" puts the title first unless the list
 * already has it, and "delete" removes it. Titles are matched by `_id` first, with "s" by `strimzo_id` first, with "z"
 * only by `strimzo_id`, and with "a" by either.
 */
// prettier-ignore
const EFFECTS = {
  //                 watchlist +  watchlist -  like         unlike   dislike      undislike  hide      unhide
  forYou:          [ 'W+',        'W-',        'L+',        'L-',    's D+',      'D-',      's H+',   'z H-'     ],
  service:         [ 'W+',        'W-',        'L+',        'L-',    'D+',        'D-',      'H+',     'z H-'     ],
  serviceFiltered: [ 'W+',        'W-',        'L+',        's L-',  's D+',      'D-',      's H+',   'z H-'     ],
  calendar:        [ 'W+',        'W-',        '',          '',      '',          '',        'H+',     'H-'       ],
  watchlist:       [ 'insert',    'delete',    'l+',        'L-',    'd+ delete', 'D-',      'H+',     'H-'       ],
  liked:           [ 'W+',        'W-',        'insert l+', 'delete', 'delete',   '',        'H+',     'H-'       ],
  hidden:          [ '',          '',          '',          '',      '',          '',        'insert', 'z delete' ],
  swipeDeck:       [ '',          '',          'l+',        '',      'd+',        'D-',      '',       ''         ],
  person:          [ 'W+',        'W-',        'L+',        'L-',    'd+',        'D-',      'H+',     'H-'       ],
  similar:         [ 'W+',        'W-',        '',          '',      '',          '',        'H+',     'H-'       ],
  open:            [ 'a W+',      'a W-',      'a L+',      'a L-',  'a D+',      'a D-',    '',       ''         ],
  article:         [ 'W+',        'W-',        '',          '',      '',          '',        '',       ''         ],
  home:            [ 's W+',      's W-',      '',          '',      '',          '',        'H+',     'H-'       ],
  page:            [ 's W+',      's W-',      's L+',      's L-',  's D+',      's D-',    's H+',   's H-'     ],
} satisfies Record<string, string[]>;

const TITLE_TESTS: Record<string, TitleMatcher | undefined> = {
  s: isSameTitleByStrimzoId,
  z: hasSameStrimzoId,
  a: sharesAnyId,
};

type Steps = { isSame: TitleMatcher; marks: Partial<TitleRecord>; inserts: boolean; deletes: boolean };

function stepsOf(effect: string): Steps {
  const words = effect.split(' ');
  return {
    isSame: TITLE_TESTS[words[0]] ?? isSameTitle,
    marks: Object.assign({}, ...words.map((word) => MARKS[word])),
    inserts: words.includes('insert'),
    deletes: words.includes('delete'),
  };
}

/**
 * Sets the marks on the record itself, because lists in both stores share it and must all show the reaction. A list
 * without the title stays the same array, so that it doesn't re-render.
 */
function updateList(list: TitleRecord[] | undefined, title: TitleRecord, steps: Steps) {
  const { isSame, marks, inserts, deletes } = steps;
  // Servers may have a title under two IDs, and a list may contain both.
  const same = list?.filter((entry) => isSame(entry, title)) ?? [];
  if (!list || same.length === 0) return inserts ? [Object.assign(title, marks), ...(list ?? [])] : list;
  for (const entry of same) Object.assign(entry, marks);
  return deletes ? removeAt(list, list.indexOf(same[0])) : list;
}

/** Replaces a title that isn't in a list with a marked copy. */
const updateTitle = (alone: TitleRecord, title: TitleRecord, { isSame, marks }: Steps) =>
  isSame(alone, title) ? { ...alone, ...marks } : alone;

type Fields = Record<string, unknown>;

/** Copies only the objects on the path to a changed value. "*" stands for every named entry. */
function changeAt(state: Fields, path: string[], change: (value: unknown) => unknown): Fields {
  const [step, ...rest] = path;
  const keys = step === '*' ? Object.keys(state).filter(Boolean) : [step];
  return keys.reduce((current, key) => {
    const old = current[key];
    const next = rest.length ? changeAt((old ?? {}) as Fields, rest, change) : change(old);
    return next === old ? current : { ...current, [key]: next };
  }, state);
}

/** Where a store keeps a list. `unsorted` is a field beside it with the same titles in their original order. */
export type TitleList = {
  list: keyof typeof EFFECTS;
  at: string;
  unsorted?: string;
};

function applyReaction(state: Fields, title: TitleRecord, reaction: number, lists: TitleList[]): Fields {
  return lists.reduce((current, { list, at, unsorted }) => {
    const effect = EFFECTS[list][reaction];
    if (!effect) return current;
    const steps = stepsOf(effect);
    const path = at.split('.');
    const key = path.pop()!;
    return changeAt(current, path, (value) => {
      const holder = (value ?? {}) as Fields;
      const titles = isRecord(holder[key])
        ? updateTitle(holder[key], title, steps)
        : updateList(holder[key] as TitleRecord[] | undefined, title, steps);
      return titles === holder[key]
        ? value
        : { ...holder, [key]: titles, ...(unsorted && { [unsorted]: titles }) };
    });
  }, state);
}

function valuesAt(state: Fields, [step, ...rest]: string[]): unknown[] {
  const values = step === '*' ? Object.values(state) : [state[step]];
  return rest.length ? values.flatMap((value) => valuesAt((value ?? {}) as Fields, rest)) : values;
}

/** All titles in the lists, as the same objects that pages show. */
export const getTitlesIn = (state: object, lists: readonly TitleList[]): TitleRecord[] =>
  lists
    .flatMap(({ at }) => valuesAt(state as Fields, at.split('.')).flat() as TitleRecord[])
    .filter(isRecord);

/** The cases that update a store's title lists after a reaction. */
export const reactionCases = <State extends object>(lists: TitleList[]) =>
  Object.fromEntries(
    REACTIONS.map((reaction, column) => [
      reaction,
      (state: State, title?: TitleRecord) =>
        title ? (applyReaction(state as Fields, title, column, lists) as State) : state,
    ]),
  ) as Record<Reaction, (state: State, title: TitleRecord) => State>;
