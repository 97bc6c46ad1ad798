import type { Results } from './useResults';

export const SORRY = 'Sorry !';
export const NOTHING_FOUND = 'We could not find any content for';

/** What a search has brought, for people who hear the screen. */
export function resultNews({
  search: { query },
  items: { length },
  nextPage,
}: Pick<Results, 'search' | 'items' | 'nextPage'>): string {
  if (length === 0) return `${SORRY} ${NOTHING_FOUND} "${query}"`;
  // Nobody knows how many there are before the last page.
  const count = `${nextPage ? 'First ' : ''}${length} ${length === 1 ? 'result' : 'results'}`;
  return `${count} for "${query}"`;
}
