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

/** "", "1 Title", "2 Titles" */
export function getTitleSize(list: readonly unknown[]): string {
  if (list.length === 0) return '';
  return `${list.length} ${list.length === 1 ? 'Title' : 'Titles'}`;
}

/** The list turned like a wheel until the entry at `place` comes first. */
export const fromPosition = <Entry>(list: readonly Entry[], place: number): Entry[] => [
  ...list.slice(place),
  ...list.slice(0, place),
];

/** What was there before, when the new records say the same. Nobody has to draw or keep it again. */
export const unlessSame = <Records>(before: Records | undefined, now: Records): Records =>
  before !== undefined && JSON.stringify(before) === JSON.stringify(now) ? before : now;
