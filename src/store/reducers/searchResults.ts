import type { NamedRecord, Pagination, searchResultRecord, TitleRecord } from '@/constants/records';
import type { ValueOf } from '@/constants/shapes';
import { getPagination, getNextAndLastPage } from '../shared/lists';
import { createSlice } from '../createSlice';

/** A search result or a trending title. */
export type SearchResultItem = Omit<ValueOf<typeof searchResultRecord>, 'genres'> & {
  /** In search results, genres are strings. In trending titles, they're records. */
  genres?: (string | NamedRecord)[];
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
  /** Whether the app may use the microphone. */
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
  data?: Pagination & { result?: SearchResultItem[] };
  requestSearchQuery?: string;
  responseSearchQuery?: string;
};
type RankedTitle = { order?: number; movie?: TitleRecord; show?: TitleRecord };
type TrendingPage = { data?: Pagination & { rank?: RankedTitle[] } };

const withSearchChanges = ({ searchResults }: State, changes: Partial<SearchState>): State => ({
  searchResults: { ...searchResults, ...changes },
});

const getQueries = ({ requestSearchQuery, responseSearchQuery }: ResultPage) => ({
  requestSearchQuery,
  responseSearchQuery,
});

const getReleaseYear = (title: TitleRecord) => Number(title.release_year ?? 0);
/** The newest titles come first. Titles of the same year keep the server's ranking. */
const getTrendingTitles = (entries: RankedTitle[] = []) =>
  [...entries]
    .sort((a, b) => Number(a.order) - Number(b.order))
    .flatMap((entry) => entry.show ?? entry.movie ?? [])
    .filter((title) => title.release_year !== null)
    .sort((a, b) => getReleaseYear(b) - getReleaseYear(a));

const getItemId = (item: SearchResultItem) => item.id || item._id;

/** All lists share one set of page counters, which describes the list loaded last. */
export const searchResults = createSlice(
  { searchResults: { ...initialSearchState, hasPermission: false } } as State,
  {
    INITIATE_SEARCH: (state) => withSearchChanges(state, { ...noResults, loading: true, applyFilter: false }),
    FETCH_SEARCH_RESULT_SUCCESS: (state, page: ResultPage) =>
      withSearchChanges(state, {
        loading: false,
        ...getNextAndLastPage(page.data),
        ...getQueries(page),
        data: page.data?.result ?? [],
      }),
    FETCH_SEARCH_RESULT_FAILURE: (state) => withSearchChanges(state, { ...noResults, loading: false }),

    INITIATE_LOAD_MORE_SEARCH: (state) => withSearchChanges(state, { loadMore: true }),
    FETCH_MORE_SEARCH_SUCCESS: (state, page: ResultPage) =>
      withSearchChanges(state, {
        loadMore: false,
        ...getNextAndLastPage(page.data),
        ...getQueries(page),
        data: [...state.searchResults.data, ...(page.data?.result ?? [])],
      }),
    FETCH_MORE_SEARCH_FAILURE: (state) => withSearchChanges(state, { loadMore: false }),

    // A tab's results are stored separately, so that the full list can reappear when the user leaves the tab.
    INITIATE_FILTER_SEARCH: (state) =>
      withSearchChanges(state, {
        loading: true,
        applyFilter: true,
        nextPage: 0,
        lastPage: 0,
        filteredData: [],
      }),
    FILTER_SEARCH_SUCCESS: (state, page: ResultPage) =>
      withSearchChanges(state, {
        applyFilter: true,
        loading: false,
        ...getNextAndLastPage(page.data),
        filteredData: page.data?.result ?? [],
      }),
    FILTER_SEARCH_FAILURE: (state) =>
      withSearchChanges(state, { loading: false, nextPage: 0, lastPage: 0, filteredData: [] }),
    REMOVE_SEARCH_FILTER: (state) => withSearchChanges(state, { applyFilter: false, loading: false }),

    INITIATE_FILTER_MORE_SEARCH_BY_TYPE: (state) => withSearchChanges(state, { loadMore: true }),
    FILTER_MORE_SEARCH_BY_TYPE_SUCCESS: (state, page: ResultPage) =>
      withSearchChanges(state, {
        loadMore: false,
        ...getNextAndLastPage(page.data),
        // Some servers return a next page number even with an empty page.
        ...(page.data?.result?.length === 0 && { nextPage: 0 }),
        filteredData: [...state.searchResults.filteredData, ...(page.data?.result ?? [])],
      }),
    FILTER_MORE_SEARCH_BY_TYPE_FAILURE: (state) =>
      withSearchChanges(state, { loading: false, loadMore: false }),

    // Keep the previous titles until new ones arrive.
    INITIATE_TRENDING_SEARCH: (state) => withSearchChanges(state, { loading: true }),
    FETCH_TRENDING_SEARCH_SUCCESS: (state, { data }: TrendingPage) =>
      withSearchChanges(state, {
        loading: false,
        ...getPagination(data),
        trending: getTrendingTitles(data?.rank),
      }),
    FETCH_TRENDING_SEARCH_FAILURE: (state) => withSearchChanges(state, { loading: false }),
    INITIATE_LOAD_MORE_TRENDING_SEARCH: (state) => withSearchChanges(state, { loadMore: true }),
    FETCH_MORE_TRENDING_SEARCH_SUCCESS: (state, { data }: TrendingPage) =>
      withSearchChanges(state, {
        loadMore: false,
        ...getPagination(data),
        trending: [...state.searchResults.trending, ...getTrendingTitles(data?.rank)],
      }),
    FETCH_MORE_TRENDING_SEARCH_FAILURE: (state) => withSearchChanges(state, { loadMore: false }),

    ADD_TO_RECENT_HISTORY: (state, item: SearchResultItem) => {
      const { recentHistory } = state.searchResults;
      const isInHistory = recentHistory.some((entry) => getItemId(entry) === getItemId(item));
      return isInHistory ? state : withSearchChanges(state, { recentHistory: [item, ...recentHistory] });
    },
    // The user may have searched before the saved history was read, so keep the new entries.
    RETRIEVE_APP_STATE: (state, savedState: { searchResults?: Partial<SearchState> }) => {
      const { recentHistory } = state.searchResults;
      const currentIds = new Set(recentHistory.map(getItemId));
      const savedHistory = (savedState.searchResults?.recentHistory ?? []).filter(
        (item) => !currentIds.has(getItemId(item)),
      );
      return savedHistory.length
        ? withSearchChanges(state, { recentHistory: [...recentHistory, ...savedHistory] })
        : state;
    },
    CLEAR_RECENT_HISTORY: (state) => withSearchChanges(state, { recentHistory: [] }),
    CLEAR_USER_TITLES: (state) => withSearchChanges(state, { ...noResults, recentHistory: [] }),
    GET_MIC_PERMISSION: (state, hasPermission: boolean) => withSearchChanges(state, { hasPermission }),
  },
);
