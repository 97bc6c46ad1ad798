import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { loadNextPageWithRetry } from '@/components/page/loadNextPageWithRetry';
import { dispatchRequest } from '@/store/dispatchRequest';
import type { SearchResultItem } from '@/store/reducers/searchResults';
import type { SearchResponse, SearchQuery } from '@/store/requests/searchRequests';
import { useAppNavigation } from '@/utils/appNavigation';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { fetchFirstPage, fetchNextEntries } from '@/utils/pagedLists';
import { createRunTracker } from '@/utils/runTracker';
import { removeDuplicates } from '@/utils/title/titleIdentity';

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
  const [run] = useState(createRunTracker);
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
    async (search: SearchQuery): Promise<SearchResponse | undefined> => {
      const isNewest = run.begin();
      const none = { search, items: [], nextPage: 0, isLoadingMore: false };
      setResults({ ...none, status: 'waiting' });
      try {
        // The first search for a text covers everything. Searches within a tab have a type.
        const answer = await dispatchRequest(
          search.type ? 'INITIATE_FILTER_SEARCH' : 'INITIATE_SEARCH',
          search,
        );
        const page = await fetchFirstPage(async (number) =>
          number ? fetchResultPage(search, number) : toResultPage(answer),
        );
        if (!isNewest()) return undefined;
        if (!page) throw new Error('A page is missing');
        const { entries, nextPage } = page;
        setResults({ ...none, status: 'ready', items: removeDuplicates(entries), nextPage });
        return answer;
      } catch (error) {
        logIfBug(error);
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
      const more = await fetchNextEntries(shown.items, shown.nextPage, (page) =>
        fetchResultPage(shown.search, page),
      );
      if (more && isNewest())
        setResults({ ...shown, items: [...shown.items, ...more.entries], nextPage: more.nextPage });
      return !!more;
    };
    const isThere = await loadNextPageWithRetry(addMore, isNewest, navigation);
    // Let the user press the button again, rather than wait.
    if (!isThere && isNewest()) setResults(shown);
  }, [run, navigation]);

  return useMemo(() => ({ results, ask, askForMore, forget }), [results, ask, askForMore, forget]);
}

async function fetchResultPage(search: SearchQuery, page: number) {
  const { type, ...everything } = search;
  const asked: Promise<SearchResponse> =
    !type || type === 'all'
      ? dispatchRequest('INITIATE_LOAD_MORE_SEARCH', { ...everything, page })
      : dispatchRequest('INITIATE_FILTER_MORE_SEARCH_BY_TYPE', { ...search, page });
  const answer = await asked.catch(fallbackTo(undefined));
  return answer && toResultPage(answer);
}

const toResultPage = ({ result = [], nextPage = 0, lastPage }: SearchResponse) => ({
  entries: result,
  nextPage,
  lastPage,
});
