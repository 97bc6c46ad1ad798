import { toShortTitleRecord } from '../catalogue/titles.mjs';

/** Returns one page of a list, with its entries in `field`. On the last page, `nextPage` is 0. */
export function paginate(field, list, { page: requestedPage, limit } = {}, { defaultLimit = 10 } = {}) {
  const pageSize = Math.max(1, Math.min(Number(limit) || defaultLimit, 1000));
  const currentPage = Math.max(1, Number(requestedPage) || 1);
  const lastPage = Math.max(1, Math.ceil(list.length / pageSize));
  return {
    [field]: list.slice((currentPage - 1) * pageSize, currentPage * pageSize),
    currentPage,
    nextPage: currentPage < lastPage ? currentPage + 1 : 0,
    lastPage,
    totalDocuments: list.length,
  };
}

export const capLimit = (params, maxPageSize) =>
  params?.limit > maxPageSize ? { ...params, limit: maxPageSize } : params;

export const paginateRanking = (entries, query, options) =>
  paginate(
    'rank',
    entries.map((entry, index) => ({ order: index + 1, ...entry })),
    query,
    options,
  );

export function paginateTitles(field, titles, query) {
  const response = paginate(field, titles, query);
  return { ...response, [field]: response[field].map(toShortTitleRecord) };
}
