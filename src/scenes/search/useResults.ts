import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { bringNextPage } from '@/components/page/bringNextPage';
import { askStore } from '@/store/askStore';
import type { SearchResultItem } from '@/store/reducers/searchResults';
import type { SearchAnswer, SearchQuery } from '@/store/requests/searchRequests';
import { useAppNavigation } from '@/utils/appNavigation';
import { noteCaught, otherwise } from '@/utils/caught';
import { firstPage, nextEntries } from '@/utils/growingLists';
import { newestRun } from '@/utils/newestRun';
import { newEntries } from '@/utils/title/titleIdentity';

export type Results = {
  search: SearchQuery;
  status: 'waiting' | 'ready' | 'failed';
  items: SearchResultItem[];
  /** 0 if there are no more pages. */
  nextPage: number;
  isLoadingMore: boolean;
};

/**
 * The results of one search. They are cleared when the next search begins or the text changes, and later responses are
 * dropped.
 */
export function useResults() {
  const [results, setResults] = useState<Results>();
  const [run] = useState(newestRun);
  const navigation = useAppNavigation();
  const latest = useRef(results);
  useEffect(() => {
    latest.current = results;
  }, [results]);
  useEffect(() => run.end, [run]);

  const forget = useCallback(() => {
    run.end();
    setResults(undefined);
  }, [run]);

  /** Resolves with undefined if the search fails or is outdated. */
  const ask = useCallback(
    async (search: SearchQuery): Promise<SearchAnswer | undefined> => {
      const isNewest = run.begin();
      const none = { search, items: [], nextPage: 0, isLoadingMore: false };
      setResults({ ...none, status: 'waiting' });
      try {
        // The first search for a text covers everything. Searches within a tab have a type.
        const answer = await askStore(search.type ? 'INITIATE_FILTER_SEARCH' : 'INITIATE_SEARCH', search);
        const page = await firstPage(async (number) =>
          number ? askForPage(search, number) : pageIn(answer),
        );
        if (!isNewest()) return undefined;
        if (!page) throw new Error('A page is missing');
        const { entries, nextPage } = page;
        setResults({ ...none, status: 'ready', items: newEntries(entries), nextPage });
        return answer;
      } catch (error) {
        noteCaught(error);
        if (isNewest()) setResults({ ...none, status: 'failed' });
        return undefined;
      }
    },
    [run],
  );

  const askForMore = useCallback(async () => {
    const shown = latest.current;
    if (!shown?.nextPage || shown.isLoadingMore) return;
    const isNewest = run.begin();
    setResults({ ...shown, isLoadingMore: true });
    const addMore = async () => {
      const more = await nextEntries(shown.items, shown.nextPage, (page) => askForPage(shown.search, page));
      if (more && isNewest())
        setResults({ ...shown, items: [...shown.items, ...more.entries], nextPage: more.nextPage });
      return !!more;
    };
    const isThere = await bringNextPage(addMore, isNewest, navigation);
    // Let the user press the button again, rather than wait.
    if (!isThere && isNewest()) setResults(shown);
  }, [run, navigation]);

  return useMemo(() => ({ results, ask, askForMore, forget }), [results, ask, askForMore, forget]);
}

async function askForPage(search: SearchQuery, page: number) {
  const { type, ...everything } = search;
  const asked: Promise<SearchAnswer> =
    !type || type === 'all'
      ? askStore('INITIATE_LOAD_MORE_SEARCH', { ...everything, page })
      : askStore('INITIATE_FILTER_MORE_SEARCH_BY_TYPE', { ...search, page });
  const answer = await asked.catch(otherwise(undefined));
  return answer && pageIn(answer);
}

const pageIn = ({ result = [], nextPage = 0, lastPage }: SearchAnswer) => ({
  entries: result,
  nextPage,
  lastPage,
});
