import { useCallback, useEffect, useRef, useState } from 'react';
import { PAGE_LENGTH } from '@/scenes/premium/rankingRequest';

type Paging<Row> = {
  rows: readonly Row[];
  page: number;
  isLoading: boolean;
  isAtEnd: boolean;
  hasFailed: boolean;
};

/**
 * Goes on with a list whose first page is there already, or begins it when that one is still missing. A short page is
 * the last one, and so is one that cannot be had. Only the first page can be asked for again.
 */
export function useRowPaging<Row>(
  firstPage: readonly Row[],
  loadPage: (page: number) => Promise<readonly Row[]>,
) {
  const [shown, setShown] = useState<Paging<Row>>(() => ({
    rows: firstPage,
    page: firstPage.length > 0 ? 1 : 0,
    isLoading: false,
    isAtEnd: firstPage.length > 0 && firstPage.length < PAGE_LENGTH,
    hasFailed: false,
  }));
  // Lists tell of their end several times before they are drawn anew, so what is drawn may be behind.
  const present = useRef(shown);

  const loadMore = useCallback(async () => {
    const before = present.current;
    if (before.isLoading || before.isAtEnd) return;
    const show = (next: Paging<Row>) => {
      present.current = next;
      setShown(next);
    };
    const page = before.page + 1;
    show({ ...before, isLoading: true, hasFailed: false });
    const answer = await loadPage(page).catch(() => undefined);
    const rows = answer ?? [];
    const hasFailed = !answer && page === 1;
    show({
      rows: [...before.rows, ...rows],
      page: hasFailed ? 0 : page,
      isLoading: false,
      isAtEnd: !hasFailed && rows.length < PAGE_LENGTH,
      hasFailed,
    });
  }, [loadPage]);

  const isMissing = shown.page === 0 && !shown.hasFailed;
  useEffect(() => {
    if (isMissing) void loadMore();
  }, [isMissing, loadMore]);

  return { ...shown, loadMore };
}
