import type { Results } from './useResults';

export const SORRY = 'Sorry !';
export const NOTHING_FOUND = 'We could not find any content for';

/** Returns what screen readers say after a search. */
export function getResultAnnouncement({
  search: { query },
  items: { length },
  nextPage,
}: Pick<Results, 'search' | 'items' | 'nextPage'>): string {
  if (length === 0) return `${SORRY} ${NOTHING_FOUND} "${query}"`;
  // The total is unknown until the last page has loaded.
  const count = `${nextPage ? 'First ' : ''}${length} ${length === 1 ? 'result' : 'results'}`;
  return `${count} for "${query}"`;
}
