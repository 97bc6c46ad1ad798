import type { Named, PageCounters, searchResultRecord, TitleRecord } from '@/constants/records';
import type { ValueOf } from '@/constants/shapes';
import { countersOf, pagesOf } from '../shared/lists';
import { slice } from '../slice';

/** A search result, or a trending title, which has its genres as records. */
export type SearchResultItem = Omit<ValueOf<typeof searchResultRecord>, 'genres'> & {
  genres?: (string | Named)[];
};

export type SearchState = {
  data: SearchResultItem[];
  filteredData: SearchResultItem[];
  applyFilter: boolean;
  nextPage: number;
  lastPage: number;
  currentPage?: number;
  loading: boolean;
  loadMore: boolean;
  recentHistory: SearchResultItem[];
  trending: TitleRecord[];
  autoCorrectedWord: string;
  requestSearchQuery?: string;
  responseSearchQuery?: string;
  hasPermission?: boolean;
};
type State = { searchResults: SearchState };

const noQuery = { requestSearchQuery: '', responseSearchQuery: '' };
export const noResults = { data: [], filteredData: [], nextPage: 0, lastPage: 0, ...noQuery };

export const initialSearchState: SearchState = {
  ...noResults,
  applyFilter: false,
  currentPage: 0,
  loading: true,
  loadMore: false,
  recentHistory: [],
  trending: [],
  autoCorrectedWord: '',
};

type ResultPage = {
  data?: PageCounters & { result?: SearchResultItem[] };
  requestSearchQuery?: string;
  responseSearchQuery?: string;
};
type RankRow = { order?: number; movie?: TitleRecord; show?: TitleRecord };
type TrendingPage = { data?: PageCounters & { rank?: RankRow[] } };

const change = ({ searchResults }: State, changes: Partial<SearchState>): State => ({
  searchResults: { ...searchResults, ...changes },
});

const queriesOf = ({ requestSearchQuery, responseSearchQuery }: ResultPage) => ({
  requestSearchQuery,
  responseSearchQuery,
});

const year = (title: TitleRecord) => Number(title.release_year ?? 0);
const trendingTitles = (rows: RankRow[] = []) =>
  [...rows]
    .sort((a, b) => Number(a.order) - Number(b.order))
    .flatMap((row) => row.show ?? row.movie ?? [])
    .filter((title) => title.release_year !== null)
    .sort((a, b) => year(b) - year(a));

const keyOf = (item: SearchResultItem) => item.id || item._id;

/** All lists share one set of page counters, which describes the list loaded last. */
export const searchResults = slice(
  { searchResults: { ...initialSearchState, hasPermission: false } } as State,
  {
    INITIATE_SEARCH: (state) => change(state, { ...noResults, loading: true, applyFilter: false }),
    FETCH_SEARCH_RESULT_SUCCESS: (state, page: ResultPage) =>
      change(state, {
        loading: false,
        ...pagesOf(page.data),
        ...queriesOf(page),
        data: page.data?.result ?? [],
      }),
    FETCH_SEARCH_RESULT_FAILURE: (state) => change(state, { ...noResults, loading: false }),

    INITIATE_LOAD_MORE_SEARCH: (state) => change(state, { loadMore: true }),
    FETCH_MORE_SEARCH_SUCCESS: (state, page: ResultPage) =>
      change(state, {
        loadMore: false,
        ...pagesOf(page.data),
        ...queriesOf(page),
        data: [...state.searchResults.data, ...(page.data?.result ?? [])],
      }),
    FETCH_MORE_SEARCH_FAILURE: (state) => change(state, { loadMore: false }),

    // The results of a tab are stored beside the full results, which return when the user leaves the tab.
    INITIATE_FILTER_SEARCH: (state) =>
      change(state, { loading: true, applyFilter: true, nextPage: 0, lastPage: 0, filteredData: [] }),
    FILTER_SEARCH_SUCCESS: (state, page: ResultPage) =>
      change(state, {
        applyFilter: true,
        loading: false,
        ...pagesOf(page.data),
        filteredData: page.data?.result ?? [],
      }),
    FILTER_SEARCH_FAILURE: (state) =>
      change(state, { loading: false, nextPage: 0, lastPage: 0, filteredData: [] }),
    REMOVE_SEARCH_FILTER: (state) => change(state, { applyFilter: false, loading: false }),

    INITIATE_FILTER_MORE_SEARCH_BY_TYPE: (state) => change(state, { loadMore: true }),
    FILTER_MORE_SEARCH_BY_TYPE_SUCCESS: (state, page: ResultPage) =>
      change(state, {
        loadMore: false,
        ...pagesOf(page.data),
        // Some servers name a next page even after an empty one.
        ...(page.data?.result?.length === 0 && { nextPage: 0 }),
        filteredData: [...state.searchResults.filteredData, ...(page.data?.result ?? [])],
      }),
    FILTER_MORE_SEARCH_BY_TYPE_FAILURE: (state) => change(state, { loading: false, loadMore: false }),

    // Keep yesterday's titles until new ones arrive. They are better than none.
    INITIATE_TRENDING_SEARCH: (state) => change(state, { loading: true }),
    FETCH_TRENDING_SEARCH_SUCCESS: (state, { data }: TrendingPage) =>
      change(state, { loading: false, ...countersOf(data), trending: trendingTitles(data?.rank) }),
    FETCH_TRENDING_SEARCH_FAILURE: (state) => change(state, { loading: false }),
    INITIATE_LOAD_MORE_TRENDING_SEARCH: (state) => change(state, { loadMore: true }),
    FETCH_MORE_TRENDING_SEARCH_SUCCESS: (state, { data }: TrendingPage) =>
      change(state, {
        loadMore: false,
        ...countersOf(data),
        trending: [...state.searchResults.trending, ...trendingTitles(data?.rank)],
      }),
    FETCH_MORE_TRENDING_SEARCH_FAILURE: (state) => change(state, { loadMore: false }),

    ADD_TO_RECENT_HISTORY: (state, item: SearchResultItem) => {
      const { recentHistory } = state.searchResults;
      const isKnown = recentHistory.some((entry) => keyOf(entry) === keyOf(item));
      return isKnown ? state : change(state, { recentHistory: [item, ...recentHistory] });
    },
    // The user may have searched before the stored history was read.
    RETRIEVE_APP_STATE: (state, kept: { searchResults?: Partial<SearchState> }) => {
      const { recentHistory } = state.searchResults;
      const known = new Set(recentHistory.map(keyOf));
      const earlier = (kept.searchResults?.recentHistory ?? []).filter((item) => !known.has(keyOf(item)));
      return earlier.length ? change(state, { recentHistory: [...recentHistory, ...earlier] }) : state;
    },
    CLEAR_RECENT_HISTORY: (state) => change(state, { recentHistory: [] }),
    CLEAR_USER_TITLES: (state) => change(state, { ...noResults, recentHistory: [] }),
    GET_MIC_PERMISSION: (state, hasPermission: boolean) => change(state, { hasPermission }),
  },
);
