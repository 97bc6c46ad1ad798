import { useState } from 'react';
import type { RankingEntry, TitleRecord } from '@/constants/records';
import { useLoad } from '@/platform/useLoad';
import { RANKING_PAGE_SIZE } from '@/scenes/premium/rankingRequest';
import { getEntryRecord } from '@/scenes/premium/cards/widgetCards';
import { fetchNextEntries } from '@/utils/pagedLists';

/** Rankings have their entries in `rank`, and sports lists in `result`. */
type ListResponse<Entry> = { rank?: readonly Entry[]; result?: readonly Entry[]; nextPage?: number };

/** Loads the pages of a list, including the first one if `firstPage` is empty. */
export function useEntryPaging<Entry extends RankingEntry | TitleRecord>(
  firstPage: readonly Entry[],
  fetchPage: (page: number) => Promise<ListResponse<Entry>>,
) {
  const [list, setList] = useState(() => ({ entries: firstPage, nextPage: firstPage.length > 0 ? 2 : 1 }));
  // Pages load until there are this many entries, because users can't scroll a short list to load more.
  const [minEntryCount, setMinEntryCount] = useState(RANKING_PAGE_SIZE);
  const needsNextPage = ({ entries, nextPage }: typeof list) =>
    nextPage > 0 && entries.length < minEntryCount;
  const { status, tryAgain } = useLoad(async () => {
    let current = list;
    while (needsNextPage(current)) {
      current = await appendNextPage(current, fetchPage);
      setList(current);
    }
    return true;
  }, minEntryCount);
  return {
    entries: list.entries,
    isAtEnd: list.nextPage === 0,
    isLoading: needsNextPage(list) && status === 'loading',
    hasFailed: list.entries.length === 0 && status === 'failed',
    tryAgain,
    loadMore: () => setMinEntryCount((count) => Math.max(count, list.entries.length + 1)),
  };
}

async function appendNextPage<Entry extends RankingEntry | TitleRecord>(
  { entries, nextPage: page }: { entries: readonly Entry[]; nextPage: number },
  fetchPage: (page: number) => Promise<ListResponse<Entry>>,
) {
  const fetchEntryPage = async (pageNumber: number) => {
    const { rank, result, nextPage } = await fetchPage(pageNumber);
    return { entries: rank ?? result ?? [], nextPage };
  };
  // Never undefined, because `fetchEntryPage` always returns a page or rejects.
  const { entries: newEntries, nextPage } = (await fetchNextEntries(
    entries,
    page,
    fetchEntryPage,
    // The entries of sports lists are the records themselves.
    (entry) => getEntryRecord(entry) ?? entry,
  ))!;
  return { entries: [...entries, ...newEntries], nextPage };
}
