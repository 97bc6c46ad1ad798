/** True only for an array without entries, not for a missing one. */
export const isEmptyArray = (value: unknown): boolean => Array.isArray(value) && value.length === 0;

/** True only for a plain object without keys, not for a missing one. */
export const isEmptyObject = (value: unknown): boolean =>
  Object.prototype.toString.call(value) === '[object Object]' && Object.keys(value as object).length === 0;

/** True only for "", not for a missing text. */
export const isEmptyString = (value: unknown): boolean => value === '';

/** Joins one field of every entry with commas. Entries without it leave an empty place. */
export const commaSeparatedValues = (list: readonly object[] | null = [], key = 'id'): string =>
  (list ?? []).map((entry) => (entry as Record<string, unknown> | null)?.[key] ?? '').join(',');

/** "1 Title", "2 Titles" */
export const formatCount = (count: number, word: string): string =>
  `${count} ${word}${count === 1 ? '' : 's'}`;

/** "", "1 Title", "2 Titles" */
export const getTitleSize = (list: readonly unknown[]): string =>
  list.length === 0 ? '' : formatCount(list.length, 'Title');

/** The first entry of every kind. */
export function uniqueBy<Entry>(list: readonly Entry[], kindOf: (entry: Entry) => unknown): Entry[] {
  const seen = new Set<unknown>();
  return list.filter((entry) => {
    const kind = kindOf(entry);
    return !seen.has(kind) && seen.add(kind);
  });
}

/** Removes repeated words, such as a documentary's genre "Documentary", or a service that has a title in HD and SD. */
export const uniqueWords = (words: readonly (string | undefined)[]): string[] =>
  uniqueBy(
    words.map((word) => word ?? ''),
    (word) => word.replace(/[-_]/g, ' ').trim().toLowerCase(),
  );

/** Rotates the list so that the entry at `place` comes first. */
export const rotateList = <Entry>(list: readonly Entry[], place: number): Entry[] => [
  ...list.slice(place),
  ...list.slice(0, place),
];

/** Returns the old records if the new ones are equal, so that nothing is rendered or saved again. */
export const reuseIfEqual = <Records>(before: Records | undefined, now: Records): Records =>
  before !== undefined && JSON.stringify(before) === JSON.stringify(now) ? before : now;
