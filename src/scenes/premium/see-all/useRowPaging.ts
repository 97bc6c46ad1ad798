import { useState } from 'react';
import type { RankingEntry, TitleRecord } from '@/constants/records';
import { useLoad } from '@/platform/useLoad';
import { PAGE_SIZE } from '@/scenes/premium/rankingRequest';
import { getRowRecord } from '@/scenes/premium/cards/widgetCards';
import { fetchNextEntries } from '@/utils/pagedLists';

/** Rankings return `rank`, sports lists `result`. */
type RowPage<Row> = { rank?: readonly Row[]; result?: readonly Row[]; nextPage?: number };

/** Loads the pages of a list. Pass an empty `firstPage` to load that one, too. */
export function useRowPaging<Row extends RankingEntry | TitleRecord>(
  firstPage: readonly Row[],
  loadPage: (page: number) => Promise<RowPage<Row>>,
) {
  const [list, setList] = useState(() => ({ rows: firstPage, nextPage: firstPage.length > 0 ? 2 : 1 }));
  // Loads pages until there are this many rows. With only a few, users couldn't scroll to load more.
  const [minRowCount, setMinRowCount] = useState(PAGE_SIZE);
  const needsNextPage = ({ rows, nextPage }: typeof list) => nextPage > 0 && rows.length < minRowCount;
  const { state, tryAgain } = useLoad(async () => {
    let current = list;
    while (needsNextPage(current)) {
      current = await fetchNextRows(current, loadPage);
      setList(current);
    }
    return true;
  }, minRowCount);
  return {
    rows: list.rows,
    isAtEnd: list.nextPage === 0,
    isLoading: needsNextPage(list) && state === 'loading',
    hasFailed: list.rows.length === 0 && state === 'failed',
    tryAgain,
    loadMore: () => setMinRowCount((count) => Math.max(count, list.rows.length + 1)),
  };
}

async function fetchNextRows<Row extends RankingEntry | TitleRecord>(
  { rows, nextPage: page }: { rows: readonly Row[]; nextPage: number },
  loadPage: (page: number) => Promise<RowPage<Row>>,
) {
  const fetchPage = async (pageNumber: number) => {
    const { rank, result, nextPage } = await loadPage(pageNumber);
    return { entries: rank ?? result ?? [], nextPage };
  };
  const { entries, nextPage } = (await fetchNextEntries(
    rows,
    page,
    fetchPage,
    (row) => getRowRecord(row, false) ?? row,
  ))!;
  return { rows: [...rows, ...entries], nextPage };
}
