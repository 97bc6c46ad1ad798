import type { PageCounters } from '@/constants/records';

/** Removes the first entry with the item's key from the list, or appends the item if there is none. */
export function toggleItem<Item>(list: readonly Item[] | undefined, item: Item, key: keyof Item): Item[] {
  const place = item[key] == null ? -1 : (list ?? []).findIndex((entry) => entry?.[key] === item[key]);
  return place < 0 ? [...(list ?? []), item] : removeAt(list ?? [], place);
}

export const removeAt = <Item>(list: readonly Item[], place: number): Item[] =>
  list.filter((_entry, other) => other !== place);

/** The next and last page after a response. Servers omit them or send 0 if there is no such page. */
export const pagesOf = (answer?: PageCounters | null) => ({
  nextPage: answer?.nextPage || 0,
  lastPage: answer?.lastPage || 0,
});
export const countersOf = (answer?: PageCounters | null) => ({
  ...pagesOf(answer),
  currentPage: answer?.currentPage,
});

export const NO_PAGES = { nextPage: 0, lastPage: 0, currentPage: 0 };
