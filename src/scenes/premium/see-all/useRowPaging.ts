import { useState } from 'react';
import type { RankingRow, TitleRecord } from '@/constants/records';
import { useLoad } from '@/platform/useLoad';
import { PAGE_SIZE } from '@/scenes/premium/rankingRequest';
import { getRowRecord } from '@/scenes/premium/cards/widgetCards';
import { fetchNextEntries } from '@/utils/pagedLists';

/** Rankings return `rank`, sports lists `result`. */
type RowPage<Row> = { rank?: readonly Row[]; result?: readonly Row[]; nextPage?: number };

/** Loads the pages of a list. `firstPage` holds the first one, or is empty if that still has to be loaded. */
export function useRowPaging<Row extends RankingRow | TitleRecord>(
  firstPage: readonly Row[],
  loadPage: (page: number) => Promise<RowPage<Row>>,
) {
  const [shown, setShown] = useState(() => ({ rows: firstPage, nextPage: firstPage.length > 0 ? 2 : 1 }));
  // With only a few rows, users couldn't scroll to load more. So pages are loaded up to this number.
  const [wantedRows, setWantedRows] = useState(PAGE_SIZE);
  const isWanted = ({ rows, nextPage }: typeof shown) => nextPage > 0 && rows.length < wantedRows;
  const { state, tryAgain } = useLoad(async () => {
    let now = shown;
    while (isWanted(now)) {
      now = await fetchNextRows(now, loadPage);
      setShown(now);
    }
    return true;
  }, wantedRows);
  return {
    rows: shown.rows,
    isAtEnd: shown.nextPage === 0,
    isLoading: isWanted(shown) && state === 'coming',
    hasFailed: shown.rows.length === 0 && state === 'missing',
    tryAgain,
    loadMore: () => setWantedRows((wanted) => Math.max(wanted, shown.rows.length + 1)),
  };
}

async function fetchNextRows<Row extends RankingRow | TitleRecord>(
  { rows, nextPage: page }: { rows: readonly Row[]; nextPage: number },
  loadPage: (page: number) => Promise<RowPage<Row>>,
) {
  const ask = async (number: number) => {
    const { rank, result, nextPage } = await loadPage(number);
    return { entries: rank ?? result ?? [], nextPage };
  };
  const { entries, nextPage } = (await fetchNextEntries(
    rows,
    page,
    ask,
    (row) => getRowRecord(row, false) ?? row,
  ))!;
  return { rows: [...rows, ...entries], nextPage };
}
