import type { PageCounters } from '@/constants/records';

/** Takes the first entry with the item's key out of the list; where there is none, the item joins at the end. */
export function toggled<Item>(list: readonly Item[] | undefined, item: Item, key: keyof Item): Item[] {
  const copy = [...(list ?? [])];
  const place = item[key] == null ? -1 : copy.findIndex((entry) => entry?.[key] === item[key]);
  if (place < 0) copy.push(item);
  else copy.splice(place, 1);
  return copy;
}

/** The page counters of an answer. Servers leave them out, or send 0, where there is no such page. */
export const countersOf = (answer?: PageCounters | null) => ({
  nextPage: answer?.nextPage || 0,
  lastPage: answer?.lastPage || 0,
  currentPage: answer?.currentPage,
});

export const NO_PAGES = { nextPage: 0, lastPage: 0, currentPage: 0 };
