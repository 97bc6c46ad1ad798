import { titleCard } from '../catalogue/titles.mjs';

/** Returns a page of a list, in a field called `name`. On the last page, `nextPage` is 0. */
export function page(name, list, { page: wanted, limit } = {}, usualLimit = 10) {
  const size = Math.max(1, Math.min(Number(limit) || usualLimit, 1000));
  const currentPage = Math.max(1, Number(wanted) || 1);
  const lastPage = Math.max(1, Math.ceil(list.length / size));
  return {
    [name]: list.slice((currentPage - 1) * size, currentPage * size),
    currentPage,
    nextPage: currentPage < lastPage ? currentPage + 1 : 0,
    lastPage,
    totalDocuments: list.length,
  };
}

/** Caps the requested `limit`, like a server with a maximum page size. */
export const withinLimit = (wish, largestPage) =>
  wish?.limit > largestPage ? { ...wish, limit: largestPage } : wish;

/** Returns a page of a ranking. Each row includes its position. */
export const rankedPage = (rows, query, usualLimit) =>
  page(
    'rank',
    rows.map((row, index) => ({ order: index + 1, ...row })),
    query,
    usualLimit,
  );

export function pageOfTitles(name, titles, query) {
  const answer = page(name, titles, query);
  return { ...answer, [name]: answer[name].map(titleCard) };
}
