import { useState } from 'react';
import { useLoad } from '@/platform/useLoad';
import { PAGE_LENGTH } from '@/scenes/premium/rankingRequest';

/**
 * Goes on with a list whose first page is there already, or begins it when that one is still missing. A short page is
 * the last one.
 */
export function useRowPaging<Row>(
  firstPage: readonly Row[],
  loadPage: (page: number) => Promise<readonly Row[]>,
) {
  const [{ rows, page, isAtEnd }, setShown] = useState(() => ({
    rows: firstPage,
    page: firstPage.length > 0 ? 1 : 0,
    isAtEnd: firstPage.length > 0 && firstPage.length < PAGE_LENGTH,
  }));
  const [wanted, setWanted] = useState(1);
  const { state, tryAgain } = useLoad(async () => {
    if (wanted <= page) return true;
    const more = await loadPage(wanted);
    setShown({ rows: [...rows, ...more], page: wanted, isAtEnd: more.length < PAGE_LENGTH });
    return true;
  }, wanted);
  return {
    rows,
    isAtEnd,
    isLoading: wanted > page && state === 'coming',
    hasFailed: page === 0 && state === 'missing',
    tryAgain,
    loadMore: () => {
      if (page > 0 && !isAtEnd) setWanted(page + 1);
    },
  };
}
