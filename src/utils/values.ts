/** True only for an array without entries, not for a missing one. */
export const isEmptyArray = (value: unknown): boolean => Array.isArray(value) && value.length === 0;

/** True only for a plain object without keys, not for a missing one. */
export const isEmptyObject = (value: unknown): boolean =>
  Object.prototype.toString.call(value) === '[object Object]' && Object.keys(value as object).length === 0;

/** True only for "", not for a missing string. */
export const isEmptyString = (value: unknown): boolean => value === '';

/** Joins one field of every entry with commas. Missing values become empty: "1,,3". */
export const commaSeparatedValues = (list: readonly object[] | null = [], key = 'id'): string =>
  (list ?? []).map((entry) => (entry as Record<string, unknown> | null)?.[key] ?? '').join(',');

/** "1 Title", "2 Titles" */
export const formatCount = (count: number, word: string): string =>
  `${count} ${word}${count === 1 ? '' : 's'}`;

/** "", "1 Title", "2 Titles" */
export const getTitleSize = (list: readonly unknown[]): string =>
  list.length === 0 ? '' : formatCount(list.length, 'Title');

export function uniqueBy<Entry>(list: readonly Entry[], getKey: (entry: Entry) => unknown): Entry[] {
  const seenKeys = new Set<unknown>();
  return list.filter((entry) => {
    const key = getKey(entry);
    return !seenKeys.has(key) && seenKeys.add(key);
  });
}

/** Removes duplicates. Ignores case, and treats hyphens and underscores as spaces. */
export const removeDuplicateNames = (names: readonly (string | undefined)[]): string[] =>
  uniqueBy(
    names.map((name) => name ?? ''),
    (name) => name.replace(/[-_]/g, ' ').trim().toLowerCase(),
  );

/** Rotates the list so that the entry at `index` comes first. */
export const rotateList = <Entry>(list: readonly Entry[], index: number): Entry[] => [
  ...list.slice(index),
  ...list.slice(0, index),
];

/** Returns the previous value if the next one is equal, so that nothing is rendered or saved again. */
export const reuseIfEqual = <Value>(previous: Value | undefined, next: Value): Value =>
  previous !== undefined && JSON.stringify(previous) === JSON.stringify(next) ? previous : next;
