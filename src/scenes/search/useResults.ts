import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { loadNextPageWithRetry } from '@/components/page/loadNextPageWithRetry';
import type { LoadStatus } from '@/platform/useLoad';
import { dispatchRequest } from '@/store/dispatchRequest';
import type { SearchResultItem } from '@/store/reducers/searchResults';
import type { SearchResponse, SearchQuery } from '@/store/requests/searchRequests';
import { useAppNavigation } from '@/utils/appNavigation';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { fetchFirstNonEmptyPage, fetchNextEntries } from '@/utils/pagedLists';
import { createTaskTracker } from '@/utils/taskTracker';
import { removeDuplicates } from '@/utils/title/titleIdentity';

export type Results = {
  search: SearchQuery;
  status: LoadStatus;
  items: SearchResultItem[];
  /** 0 if there are no more pages. */
  nextPage: number;
  isLoadingMore: boolean;
};

/**
 * Holds the results of the latest search. A new search replaces them, and responses to previous searches are ignored.
 */
export function useResults() {
  const [results, setResults] = useState<Results>();
  const [searchTracker] = useState(createTaskTracker);
  const navigation = useAppNavigation();
  const latestResults = useRef(results);
  useEffect(() => {
    latestResults.current = results;
  }, [results]);
  useEffect(() => searchTracker.cancel, [searchTracker]);

  const clearResults = useCallback(() => {
    searchTracker.cancel();
    setResults(undefined);
  }, [searchTracker]);

  /** Resolves with undefined if the search fails or is outdated. */
  const runSearch = useCallback(
    async (search: SearchQuery): Promise<SearchResponse | undefined> => {
      const isLatest = searchTracker.start();
      const emptyResults = { search, items: [], nextPage: 0, isLoadingMore: false };
      setResults({ ...emptyResults, status: 'loading' });
      try {
        // A search for a new term has no `type`, and finds results of all types. A search within a tab has one.
        const response = await dispatchRequest(
          search.type ? 'INITIATE_FILTER_SEARCH' : 'INITIATE_SEARCH',
          search,
        );
        const page = await fetchFirstNonEmptyPage(async (pageNumber) =>
          pageNumber ? fetchResultPage(search, pageNumber) : toResultPage(response),
        );
        if (!isLatest()) return undefined;
        if (!page) throw new Error('A page is missing');
        const { entries, nextPage } = page;
        setResults({ ...emptyResults, status: 'loaded', items: removeDuplicates(entries), nextPage });
        return response;
      } catch (error) {
        logIfBug(error);
        if (isLatest()) setResults({ ...emptyResults, status: 'failed' });
        return undefined;
      }
    },
    [searchTracker],
  );

  const loadNextPage = useCallback(async () => {
    const currentResults = latestResults.current;
    if (!currentResults?.nextPage || currentResults.isLoadingMore) return;
    const isLatest = searchTracker.start();
    setResults({ ...currentResults, isLoadingMore: true });
    const addNextPage = async () => {
      const next = await fetchNextEntries(currentResults.items, currentResults.nextPage, (page) =>
        fetchResultPage(currentResults.search, page),
      );
      if (next && isLatest())
        setResults({
          ...currentResults,
          items: [...currentResults.items, ...next.entries],
          nextPage: next.nextPage,
        });
      return !!next;
    };
    const hasLoaded = await loadNextPageWithRetry(addNextPage, isLatest, navigation);
    // The app keeps retrying, but let the user tap "More results" again instead of waiting.
    if (!hasLoaded && isLatest()) setResults(currentResults);
  }, [searchTracker, navigation]);

  return useMemo(
    () => ({ results, runSearch, loadNextPage, clearResults }),
    [results, runSearch, loadNextPage, clearResults],
  );
}

async function fetchResultPage(search: SearchQuery, page: number) {
  const { type, ...searchWithoutType } = search;
  const request: Promise<SearchResponse> =
    !type || type === 'all'
      ? dispatchRequest('INITIATE_LOAD_MORE_SEARCH', { ...searchWithoutType, page })
      : dispatchRequest('INITIATE_FILTER_MORE_SEARCH_BY_TYPE', { ...search, page });
  const response = await request.catch(fallbackTo(undefined));
  return response && toResultPage(response);
}

const toResultPage = ({ result = [], nextPage = 0, lastPage }: SearchResponse) => ({
  entries: result,
  nextPage,
  lastPage,
});
