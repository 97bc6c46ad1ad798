import type { PageCounters } from '@/constants/records';
import type { Cases } from '@/store/cases';
import { noResults, type SearchResultItem, type SearchState } from '@/store/reducers/searchResults';
import { pagesOf } from '@/store/shared/lists';
import type { ContextActionType } from '../actions';
import type { StoreState } from '../types';

type ResultPage = PageCounters & {
  result?: SearchResultItem[];
  requestSearchQuery?: string;
  responseSearchQuery?: string;
};

const change = (state: StoreState, changes: Partial<SearchState>) => ({
  ...state,
  searchResults: { ...state.searchResults, ...changes },
});

/** No screen reads these. Results are in `useResults`, recent searches and trending titles in the global store. */
export const searchCases = {
  INITIATE_TRENDING_SEARCH: (state) => change(state, { loading: true, trending: [] }),
  CLEAR_SEARCH_RESULTS: (state) => change(state, { ...noResults, loading: false, applyFilter: false }),
  FETCH_SEARCH_RESULT_SUCCESS: (state, page: ResultPage | never[]) => {
    const answer: ResultPage = Array.isArray(page) ? {} : page;
    return change(state, {
      loading: false,
      ...pagesOf(answer),
      requestSearchQuery: answer.requestSearchQuery,
      responseSearchQuery: answer.responseSearchQuery,
      data: answer.result ?? [],
    });
  },
} satisfies Cases<StoreState, ContextActionType>;
