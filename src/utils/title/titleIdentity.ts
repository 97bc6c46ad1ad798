import type { TitleRecord } from '@/constants/records';

/** What it takes to tell titles apart. Servers send one of the two ids, or both. */
export type TitleIds = Pick<TitleRecord, '_id' | 'strimzo_id'>;
export type TitleTest = (title?: TitleIds | null, other?: TitleIds | null) => boolean;

const sameBy =
  (...keys: (keyof TitleIds)[]): TitleTest =>
  (title, other) => {
    const key = keys.find((candidate) => title?.[candidate] && other?.[candidate]);
    return !!key && title?.[key] === other?.[key];
  };

/** The usual rule: the first id that both carry decides, even when the other one would say otherwise. */
export const isSameTitle = sameBy('_id', 'strimzo_id');
export const isSameTitleByStrimzoId = sameBy('strimzo_id', '_id');
export const hasSameStrimzoId = sameBy('strimzo_id');
/** For the title of an open page: one id in common is enough. */
export const sharesAnyId: TitleTest = (title, other) =>
  hasSameStrimzoId(title, other) || sameBy('_id')(title, other);

/**
 * The entries of a list that `known` does not have, each once: a server may have a title twice, and sends known ones again
 * when others have come in above them. What has no id is known by all that it says.
 */
export function newEntries<Entry extends object>(
  entries: readonly Entry[],
  known: readonly Entry[] = [],
  /** What stands in an entry that is no record itself. */
  recordIn: (entry: Entry) => object = (entry) => entry,
): Entry[] {
  // Whoever is the same has an id in common, so few have to be compared.
  const byId = new Map<string, TitleIds[]>();
  const isNew = (entry: Entry) => {
    const { _id, strimzo_id }: TitleIds = recordIn(entry);
    const title = { _id: _id || (strimzo_id ? undefined : JSON.stringify(entry)), strimzo_id };
    const ids = Object.values(title).filter((one) => !!one) as string[];
    if (ids.some((one) => byId.get(one)?.some((other) => isSameTitle(other, title)))) return false;
    for (const one of ids) byId.set(one, [...(byId.get(one) ?? []), title]);
    return true;
  };
  known.forEach(isNew);
  return entries.filter(isNew);
}

const ownId = ({ _id, strimzo_id }: TitleIds) => strimzo_id || _id || '';

/**
 * Tells whether one of the person's own lists has a title, under whichever `_id`. These lists are older than the servers'
 * split into two ids, so here the `_id` of one side may equal the `strimzo_id` of the other.
 */
export function isAmong(titles: readonly TitleIds[]) {
  const ids = new Set(titles.map(ownId));
  return (title: TitleIds): boolean => ids.has(ownId(title));
}
