import type { Pagination } from '@/constants/records';
import type { Cases } from '@/store/cases';
import { noResults, type SearchResultItem, type SearchState } from '@/store/reducers/searchResults';
import { getNextAndLastPage } from '@/store/shared/lists';
import type { ContextActionType } from '../actions';
import type { StoreState } from '../types';

type ResultPage = Pagination & {
  result?: SearchResultItem[];
  requestSearchQuery?: string;
  responseSearchQuery?: string;
};

const withSearchChanges = (state: StoreState, changes: Partial<SearchState>) => ({
  ...state,
  searchResults: { ...state.searchResults, ...changes },
});

/** No screen reads this state. Results are in `useResults`, recent searches and trending titles in the global store. */
export const searchCases = {
  INITIATE_TRENDING_SEARCH: (state) => withSearchChanges(state, { loading: true, trending: [] }),
  CLEAR_SEARCH_RESULTS: (state) =>
    withSearchChanges(state, { ...noResults, loading: false, applyFilter: false }),
  FETCH_SEARCH_RESULT_SUCCESS: (state, page: ResultPage | never[]) => {
    const response: ResultPage = Array.isArray(page) ? {} : page;
    return withSearchChanges(state, {
      loading: false,
      ...getNextAndLastPage(response),
      requestSearchQuery: response.requestSearchQuery,
      responseSearchQuery: response.responseSearchQuery,
      data: response.result ?? [],
    });
  },
} satisfies Cases<StoreState, ContextActionType>;
