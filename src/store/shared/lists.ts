import type { Pagination } from '@/constants/records';

/** Removes the first entry whose `key` field matches the item's, or appends the item if there is none. */
export function toggleItem<Item>(list: readonly Item[] | undefined, item: Item, key: keyof Item): Item[] {
  const index = item[key] == null ? -1 : (list ?? []).findIndex((entry) => entry?.[key] === item[key]);
  return index < 0 ? [...(list ?? []), item] : removeAt(list ?? [], index);
}

export const removeAt = <Item>(list: readonly Item[], index: number): Item[] =>
  list.filter((_entry, i) => i !== index);

/** Servers omit these numbers or send 0 if there is no such page. */
export const getNextAndLastPage = (response?: Pagination | null) => ({
  nextPage: response?.nextPage || 0,
  lastPage: response?.lastPage || 0,
});
export const getPagination = (response?: Pagination | null) => ({
  ...getNextAndLastPage(response),
  currentPage: response?.currentPage,
});

export const NO_PAGES = { nextPage: 0, lastPage: 0, currentPage: 0 };
