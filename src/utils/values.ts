/** True only for a list without entries: an absent list does not count as empty. */
export const isEmptyArray = (value: unknown): boolean => Array.isArray(value) && value.length === 0;

/** True only for a plain record without members: an absent record does not count as empty. */
export const isEmptyObject = (value: unknown): boolean =>
  Object.prototype.toString.call(value) === '[object Object]' && Object.keys(value as object).length === 0;

/** True only for "": an absent text does not count as empty. */
export const isEmptyString = (value: unknown): boolean => value === '';

/** One member of every entry, joined by commas; an entry without it leaves an empty place. */
export const commaSeparatedValues = (list: readonly object[] | null = [], key = 'id'): string =>
  (list ?? []).map((entry) => (entry as Record<string, unknown> | null)?.[key] ?? '').join(',');

/** "1 Title", "2 Titles" */
export const counted = (count: number, word: string): string => `${count} ${word}${count === 1 ? '' : 's'}`;

/** "", "1 Title", "2 Titles" */
export const getTitleSize = (list: readonly unknown[]): string =>
  list.length === 0 ? '' : counted(list.length, 'Title');

/** The first entry of every kind. */
export function firstOfEach<Entry>(list: readonly Entry[], kindOf: (entry: Entry) => unknown): Entry[] {
  const seen = new Set<unknown>();
  return list.filter((entry) => {
    const kind = kindOf(entry);
    return !seen.has(kind) && seen.add(kind);
  });
}

/** A documentary's genre is "Documentary" again, and a service can show a title in HD and in SD. */
export const eachWordOnce = (words: readonly (string | undefined)[]): string[] =>
  firstOfEach(
    words.map((word) => word ?? ''),
    (word) => word.replace(/[-_]/g, ' ').trim().toLowerCase(),
  );

/** The list turned like a wheel until the entry at `place` comes first. */
export const fromPosition = <Entry>(list: readonly Entry[], place: number): Entry[] => [
  ...list.slice(place),
  ...list.slice(0, place),
];

/** What was there before, when the new records say the same. Nobody has to draw or keep it again. */
export const unlessSame = <Records>(before: Records | undefined, now: Records): Records =>
  before !== undefined && JSON.stringify(before) === JSON.stringify(now) ? before : now;
