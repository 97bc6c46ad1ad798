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

const TITLE_ACTIONS = [
  'ADD_TO_WATCHLIST',
  'REMOVE_FROM_WATCHLIST',
  'LIKE_MOVIE',
  'REMOVE_LIKE',
  'DISLIKE_MOVIE',
  'REMOVE_DISLIKE_MOVIE',
  'HIDE_MOVIE',
  'UNHIDE_MOVIE',
] as const;
export type TitleAction = (typeof TITLE_ACTIONS)[number];

export const isTitleAction = (type: string): type is TitleAction =>
  TITLE_ACTIONS.some((titleAction) => titleAction === type);

const FLAG_CHANGES: Record<string, Partial<TitleRecord>> = {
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
 * What each action does to its title in each list. Codes like "L+" change flags. "insert" adds the title to the top,
 * unless the list already has it, and "delete" removes it. Titles are matched by `_id` first. The prefix "s" matches
 * them by `strimzo_id` first, "z" only by `strimzo_id`, and "a" by either.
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

const MATCHERS: Record<string, TitleMatcher | undefined> = {
  s: isSameTitleByStrimzoId,
  z: hasSameStrimzoId,
  a: sharesAnyId,
};

type Effect = { isSame: TitleMatcher; flags: Partial<TitleRecord>; inserts: boolean; deletes: boolean };

function parseEffect(effectCode: string): Effect {
  const codes = effectCode.split(' ');
  return {
    isSame: MATCHERS[codes[0]] ?? isSameTitle,
    flags: Object.assign({}, ...codes.map((code) => FLAG_CHANGES[code])),
    inserts: codes.includes('insert'),
    deletes: codes.includes('delete'),
  };
}

/**
 * Sets the flags on the record itself, because lists in both stores share it and must all show the change. Only returns
 * a new array if a title is inserted or deleted, so that other lists don't re-render.
 */
function updateList(list: TitleRecord[] | undefined, title: TitleRecord, effect: Effect) {
  const { isSame, flags, inserts, deletes } = effect;
  // Servers may have a title under two IDs, and a list may contain both. The flags change on both, but only the first
  // one is deleted.
  const matches = list?.filter((entry) => isSame(entry, title)) ?? [];
  if (!list || matches.length === 0) return inserts ? [Object.assign(title, flags), ...(list ?? [])] : list;
  for (const entry of matches) Object.assign(entry, flags);
  return deletes ? removeAt(list, list.indexOf(matches[0])) : list;
}

/**
 * Updates the open title, which isn't in a list. If the action is about this title, returns a copy with its new flags.
 */
const updateOpenTitle = (openTitle: TitleRecord, title: TitleRecord, { isSame, flags }: Effect) =>
  isSame(openTitle, title) ? { ...openTitle, ...flags } : openTitle;

type Fields = Record<string, unknown>;

/** Copies only the objects on the path to a changed value. "*" stands for every named entry. */
function changeAt(state: Fields, path: string[], change: (value: unknown) => unknown): Fields {
  const [firstKey, ...remainingPath] = path;
  const keys = firstKey === '*' ? Object.keys(state).filter(Boolean) : [firstKey];
  return keys.reduce((current, key) => {
    const value = current[key];
    const next = remainingPath.length
      ? changeAt((value ?? {}) as Fields, remainingPath, change)
      : change(value);
    return next === value ? current : { ...current, [key]: next };
  }, state);
}

/** Where a store has a list of titles, or the open title, and how title actions change it. */
export type TitleList = {
  /** The row in `EFFECTS`. */
  kind: keyof typeof EFFECTS;
  /** The keys that lead to the list, joined by dots. "*" stands for every named entry. */
  path: string;
  /**
   * The key, in the same record, of the copy that sorting by relevance restores. Adding or deleting a title replaces
   * that copy with the list in its current order.
   */
  unsortedKey?: string;
};

function applyTitleAction(state: Fields, title: TitleRecord, column: number, lists: TitleList[]): Fields {
  return lists.reduce((current, { kind, path, unsortedKey }) => {
    const effectCode = EFFECTS[kind][column];
    if (!effectCode) return current;
    const effect = parseEffect(effectCode);
    const parentPath = path.split('.');
    const key = parentPath.pop()!;
    return changeAt(current, parentPath, (value) => {
      const parent = (value ?? {}) as Fields;
      const updated = isRecord(parent[key])
        ? updateOpenTitle(parent[key], title, effect)
        : updateList(parent[key] as TitleRecord[] | undefined, title, effect);
      return updated === parent[key]
        ? value
        : { ...parent, [key]: updated, ...(unsortedKey && { [unsortedKey]: updated }) };
    });
  }, state);
}

function getValuesAt(state: Fields, [firstKey, ...remainingPath]: string[]): unknown[] {
  const values = firstKey === '*' ? Object.values(state) : [state[firstKey]];
  return remainingPath.length
    ? values.flatMap((value) => getValuesAt((value ?? {}) as Fields, remainingPath))
    : values;
}

/** Returns all titles in the lists, as the same objects that pages show. */
export const getTitlesIn = (state: object, lists: readonly TitleList[]): TitleRecord[] =>
  lists
    .flatMap(({ path }) => getValuesAt(state as Fields, path.split('.')).flat() as TitleRecord[])
    .filter(isRecord);

/** The cases that update a store's title lists after a title action. */
export const createTitleActionCases = <State extends object>(lists: TitleList[]) =>
  Object.fromEntries(
    TITLE_ACTIONS.map((titleAction, column) => [
      titleAction,
      (state: State, title?: TitleRecord) =>
        title ? (applyTitleAction(state as Fields, title, column, lists) as State) : state,
    ]),
  ) as Record<TitleAction, (state: State, title: TitleRecord) => State>;
