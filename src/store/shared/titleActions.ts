import type { TitleRecord } from '@/constants/records';
import { isRecord } from '@/constants/shapes';
import {
  hasSameStrimzoId,
  isSameTitle,
  isSameTitleByStrimzoId,
  isSameTitleByEitherId,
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

const FLAGS: Record<TitleAction, Partial<TitleRecord>> = {
  ADD_TO_WATCHLIST: { addedToWatchList: true },
  REMOVE_FROM_WATCHLIST: { addedToWatchList: false },
  LIKE_MOVIE: { liked: true },
  REMOVE_LIKE: { liked: false },
  DISLIKE_MOVIE: { disliked: true },
  REMOVE_DISLIKE_MOVIE: { disliked: false },
  HIDE_MOVIE: { hidden: true },
  UNHIDE_MOVIE: { hidden: false },
};
const OPPOSITE_FLAGS: { [Action in TitleAction]?: Partial<TitleRecord> } = {
  LIKE_MOVIE: { disliked: false },
  DISLIKE_MOVIE: { liked: false },
};

/**
 * What each action does to its title in each list. "flag" updates the action's flag, such as `liked`. "override" also
 * clears the opposite one, as a like overrides a dislike. "insert" adds the title to the top, unless the list already
 * has it, and "delete" removes it.
 */
// prettier-ignore
const EFFECTS = {
  //                 watchlist +  watchlist -  like           unlike    dislike        undislike  hide      unhide
  forYou:          [ 'flag',      'flag',      'override',    'flag',   'override',    'flag',    'flag',   'flag'   ],
  service:         [ 'flag',      'flag',      'override',    'flag',   'override',    'flag',    'flag',   'flag'   ],
  serviceFiltered: [ 'flag',      'flag',      'override',    'flag',   'override',    'flag',    'flag',   'flag'   ],
  calendar:        [ 'flag',      'flag',      '',            '',       '',            '',        'flag',   'flag'   ],
  watchlist:       [ 'insert',    'delete',    'flag',        'flag',   'flag delete', 'flag',    'flag',   'flag'   ],
  liked:           [ 'flag',      'flag',      'flag insert', 'delete', 'delete',      '',        'flag',   'flag'   ],
  hidden:          [ '',          '',          '',            '',       '',            '',        'insert', 'delete' ],
  swipeDeck:       [ '',          '',          'flag',        '',       'flag',        'flag',    '',       ''       ],
  person:          [ 'flag',      'flag',      'override',    'flag',   'flag',        'flag',    'flag',   'flag'   ],
  similar:         [ 'flag',      'flag',      '',            '',       '',            '',        'flag',   'flag'   ],
  open:            [ 'flag',      'flag',      'override',    'flag',   'override',    'flag',    '',       ''       ],
  article:         [ 'flag',      'flag',      '',            '',       '',            '',        '',       ''       ],
  home:            [ 'flag',      'flag',      '',            '',       '',            '',        'flag',   'flag'   ],
  page:            [ 'flag',      'flag',      'override',    'flag',   'override',    'flag',    'flag',   'flag'   ],
} satisfies Record<string, string[]>;
type ListKind = keyof typeof EFFECTS;

/** How actions find their title in these lists. In all other cases, they use `isSameTitle`. */
const MATCHERS: { [Kind in ListKind]?: { [Action in TitleAction | 'allActions']?: TitleMatcher } } = {
  forYou: {
    DISLIKE_MOVIE: isSameTitleByStrimzoId,
    HIDE_MOVIE: isSameTitleByStrimzoId,
    UNHIDE_MOVIE: hasSameStrimzoId,
  },
  service: { UNHIDE_MOVIE: hasSameStrimzoId },
  serviceFiltered: {
    REMOVE_LIKE: isSameTitleByStrimzoId,
    DISLIKE_MOVIE: isSameTitleByStrimzoId,
    HIDE_MOVIE: isSameTitleByStrimzoId,
    UNHIDE_MOVIE: hasSameStrimzoId,
  },
  hidden: { UNHIDE_MOVIE: hasSameStrimzoId },
  open: { allActions: isSameTitleByEitherId },
  home: { ADD_TO_WATCHLIST: isSameTitleByStrimzoId, REMOVE_FROM_WATCHLIST: isSameTitleByStrimzoId },
  page: { allActions: isSameTitleByStrimzoId },
};

type Effect = { isSame: TitleMatcher; flags: Partial<TitleRecord>; inserts: boolean; deletes: boolean };

/** Returns undefined if the action doesn't change lists of this kind. */
function getEffect(action: TitleAction, kind: ListKind): Effect | undefined {
  const effect = EFFECTS[kind][TITLE_ACTIONS.indexOf(action)];
  if (!effect) return undefined;
  const steps = effect.split(' ');
  return {
    isSame: MATCHERS[kind]?.[action] ?? MATCHERS[kind]?.allActions ?? isSameTitle,
    flags: {
      ...((steps.includes('flag') || steps.includes('override')) && FLAGS[action]),
      ...(steps.includes('override') && OPPOSITE_FLAGS[action]),
    },
    inserts: steps.includes('insert'),
    deletes: steps.includes('delete'),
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

/** The open title isn't in a list. If the action is about this title, returns a copy with its new flags. */
const updateOpenedTitle = (openedTitle: TitleRecord, title: TitleRecord, { isSame, flags }: Effect) =>
  isSame(openedTitle, title) ? { ...openedTitle, ...flags } : openedTitle;

type Fields = Record<string, unknown>;

/** Copies only the objects on the path to a changed value. "*" stands for every key except "". */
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
export type TitleLocation = {
  /** The row in `EFFECTS`. */
  kind: ListKind;
  /** The keys that lead to the list, joined by dots. "*" stands for every key, but title actions skip the key "". */
  path: string;
  /**
   * The key of an unsorted copy of the list, in the same record. Sorting by relevance restores this copy. Adding or
   * deleting a title overwrites it with the list in its current order.
   */
  unsortedKey?: string;
};

function applyTitleAction(
  state: Fields,
  action: TitleAction,
  title: TitleRecord,
  locations: TitleLocation[],
): Fields {
  return locations.reduce((current, { kind, path, unsortedKey }) => {
    const effect = getEffect(action, kind);
    if (!effect) return current;
    const parentPath = path.split('.');
    const key = parentPath.pop()!;
    return changeAt(current, parentPath, (value) => {
      const parent = (value ?? {}) as Fields;
      const updated = isRecord(parent[key])
        ? updateOpenedTitle(parent[key], title, effect)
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

/** Returns all titles at these locations, as the same objects that pages show. */
export const getTitlesIn = (state: object, locations: readonly TitleLocation[]): TitleRecord[] =>
  locations
    .flatMap(({ path }) => getValuesAt(state as Fields, path.split('.')).flat() as TitleRecord[])
    .filter(isRecord);

export const createTitleActionCases = <State extends object>(locations: TitleLocation[]) =>
  Object.fromEntries(
    TITLE_ACTIONS.map((action) => [
      action,
      (state: State, title?: TitleRecord) =>
        title ? (applyTitleAction(state as Fields, action, title, locations) as State) : state,
    ]),
  ) as Record<TitleAction, (state: State, title: TitleRecord) => State>;
