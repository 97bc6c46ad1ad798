import type { PageCounters } from '@/constants/records';

/** Takes the first entry with the item's key out of the list; where there is none, the item joins at the end. */
export function toggled<Item>(list: readonly Item[] | undefined, item: Item, key: keyof Item): Item[] {
  const place = item[key] == null ? -1 : (list ?? []).findIndex((entry) => entry?.[key] === item[key]);
  return place < 0 ? [...(list ?? []), item] : without(list ?? [], place);
}

export const without = <Item>(list: readonly Item[], place: number): Item[] =>
  list.filter((_entry, other) => other !== place);

/** The pages to come after an answer. Servers leave them out, or send 0, where there is no such page. */
export const pagesOf = (answer?: PageCounters | null) => ({
  nextPage: answer?.nextPage || 0,
  lastPage: answer?.lastPage || 0,
});
export const countersOf = (answer?: PageCounters | null) => ({
  ...pagesOf(answer),
  currentPage: answer?.currentPage,
});

export const NO_PAGES = { nextPage: 0, lastPage: 0, currentPage: 0 };
