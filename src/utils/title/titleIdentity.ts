import type { TitleRecord } from '@/constants/records';

/** The IDs that identify a title. Servers send one of them, or both. */
export type TitleIds = Pick<TitleRecord, '_id' | 'strimzo_id'>;
export type TitleMatcher = (title?: TitleIds | null, other?: TitleIds | null) => boolean;

const createMatcher =
  (...keys: (keyof TitleIds)[]): TitleMatcher =>
  (title, other) => {
    const key = keys.find((candidate) => title?.[candidate] && other?.[candidate]);
    return !!key && title?.[key] === other?.[key];
  };

/** The default rule. Compares only the `_id` if both titles have one, and otherwise the `strimzo_id`. */
export const isSameTitle = createMatcher('_id', 'strimzo_id');
/** Like `isSameTitle`, but prefers the `strimzo_id`. */
export const isSameTitleByStrimzoId = createMatcher('strimzo_id', '_id');
export const hasSameStrimzoId = createMatcher('strimzo_id');
export const isSameTitleByEitherId: TitleMatcher = (title, other) =>
  hasSameStrimzoId(title, other) || createMatcher('_id')(title, other);

/**
 * Returns the entries that aren't in `knownEntries`, without duplicates. Servers may list a title twice, and resend
 * known ones when new entries have pushed the list down. Entries without an ID are compared by their whole content.
 */
export function removeDuplicates<Entry extends object>(
  entries: readonly Entry[],
  knownEntries: readonly Entry[] = [],
  /** For entries that only wrap a record: returns that record. */
  getRecordToCompare: (entry: Entry) => object = (entry) => entry,
): Entry[] {
  // Equal titles have an ID in common, so an entry only needs to be compared with titles that share one of its IDs.
  const byId = new Map<string, TitleIds[]>();
  /** Returns whether the entry is new, and remembers its IDs. */
  const addIfNew = (entry: Entry) => {
    const { _id, strimzo_id }: TitleIds = getRecordToCompare(entry);
    const title = { _id: _id || (strimzo_id ? undefined : JSON.stringify(entry)), strimzo_id };
    const ids = Object.values(title).filter((id) => !!id) as string[];
    if (ids.some((id) => byId.get(id)?.some((other) => isSameTitle(other, title)))) return false;
    for (const id of ids) byId.set(id, [...(byId.get(id) ?? []), title]);
    return true;
  };
  knownEntries.forEach(addIfNew);
  return entries.filter(addIfNew);
}

const getIdToCompare = ({ _id, strimzo_id }: TitleIds) => strimzo_id || _id || '';

/**
 * Returns a function that checks whether one of the user's own lists contains a title. The same ID may be the `_id`
 * in the list and the `strimzo_id` elsewhere, or vice versa.
 */
export function createListLookup(titles: readonly TitleIds[]) {
  const ids = new Set(titles.map(getIdToCompare));
  return (title: TitleIds): boolean => ids.has(getIdToCompare(title));
}
