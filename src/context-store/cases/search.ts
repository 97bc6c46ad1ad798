import type { PageCounters } from '@/constants/records';
import type { Cases } from '@/store/cases';
import { noResults, type SearchResultItem, type SearchState } from '@/store/reducers/searchResults';
import { getNextAndLastPage } from '@/store/shared/lists';
import type { ContextActionType } from '../actions';
import type { StoreState } from '../types';

type ResultPage = PageCounters & {
  result?: SearchResultItem[];
  requestSearchQuery?: string;
  responseSearchQuery?: string;
};

const changeSearch = (state: StoreState, changes: Partial<SearchState>) => ({
  ...state,
  searchResults: { ...state.searchResults, ...changes },
});

/** No screen reads this state. `useResults` has the results, and the global store the recent and trending searches. */
export const searchCases = {
  INITIATE_TRENDING_SEARCH: (state) => changeSearch(state, { loading: true, trending: [] }),
  CLEAR_SEARCH_RESULTS: (state) => changeSearch(state, { ...noResults, loading: false, applyFilter: false }),
  FETCH_SEARCH_RESULT_SUCCESS: (state, page: ResultPage | never[]) => {
    const response: ResultPage = Array.isArray(page) ? {} : page;
    return changeSearch(state, {
      loading: false,
      ...getNextAndLastPage(response),
      requestSearchQuery: response.requestSearchQuery,
      responseSearchQuery: response.responseSearchQuery,
      data: response.result ?? [],
    });
  },
} satisfies Cases<StoreState, ContextActionType>;
