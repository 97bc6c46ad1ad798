import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import type { Cases } from '@/store/cases';
import { withRefineChanges } from '@/store/reducers/refineChoices';
import { unrefinedPage } from '@/store/reducers/initialRefineState';
import { getPagination, NO_PAGES } from '@/store/shared/lists';
import { getFilterState } from '@/store/shared/refinePages';
import { processMovieData } from '@/store/shared/titleFlags';
import type { PageResponse } from '@/store/types';
import { removeDuplicates } from '@/utils/title/titleIdentity';
import { actions, type ContextActionType } from '../actions';
import type { SentRequest, FirstPageLoad, RecommendationList, StoreState } from '../types';

type FeedResponse = PageResponse & { shows?: TitleRecord[]; result?: TitleRecord[]; movies?: TitleRecord[] };
type FeedPage = { response: FeedResponse; pageName?: string; answeredRequest?: SentRequest };
type PageNamePayload = string | { pageName?: string };

const NO_FILTERED_PAGES = {
  nextPageForRefine: 0,
  lastPageForRefine: 0,
  currentPageForRefine: 0,
  totalCountForRefine: 0,
  defaultFilterPageIndex: 0,
};

/** The state keys of the feeds that can be filtered, by `pageName`. */
export const FEED_KEYS = {
  [SCREENS.FOR_YOU]: 'recommendations',
  // The titles of one streaming service
  [SCREENS.FOR_YOU_SHOWS_AND_MOVIES]: 'recommendationsForShowsAndMovies',
} as const;
type FeedKey = (typeof FEED_KEYS)[keyof typeof FEED_KEYS];
const getFeedKey = (payload: PageNamePayload): FeedKey | undefined =>
  FEED_KEYS[(typeof payload === 'string' ? payload : payload.pageName) as keyof typeof FEED_KEYS];

type FirstPageLoadPayload = { pageName: keyof typeof FEED_KEYS; isFiltered: boolean; load?: FirstPageLoad };

const withFeedChanges = (
  state: StoreState,
  feed: FeedKey | undefined,
  changes: Partial<RecommendationList>,
): StoreState => (feed ? { ...state, [feed]: { ...state[feed], ...changes } } : state);

const clearReleaseYears = (state: StoreState): StoreState => ({
  ...state,
  releaseYears: { data: [], selectedReleaseYear: [] },
});

const addTitleFlags = (state: StoreState, titles?: TitleRecord[]) =>
  processMovieData(titles, state.userProfile, state.watchlist);
const prepareTitles = (state: StoreState, titles: TitleRecord[] = []) =>
  addTitleFlags(state, removeDuplicates(titles));
/** Returns undefined if the response has no list of titles. */
export const getFeedTitles = ({ shows, result, movies }: FeedResponse) => shows ?? result ?? movies;
const getFilteredPagination = (response: FeedResponse) => ({
  nextPageForRefine: response.nextPage,
  lastPageForRefine: response.lastPage,
  currentPageForRefine: response.currentPage,
  totalCountForRefine: response.totalDocuments,
});

const getEmptyUnfilteredList = ({ loading }: { loading: boolean }): Partial<RecommendationList> => ({
  data: [],
  answeredRequest: undefined,
  loading,
  loadMore: false,
  totalCount: 0,
  ...NO_PAGES,
});
const getEmptyFilteredList = ({ loading }: { loading: boolean }): Partial<RecommendationList> => ({
  filteredData: [],
  answeredRequestForRefine: undefined,
  loading,
  loadMore: false,
  ...NO_FILTERED_PAGES,
});

const setFirstUnfilteredPage = (state: StoreState, feed: FeedKey, { response, answeredRequest }: FeedPage) =>
  withFeedChanges(state, feed, {
    data: prepareTitles(state, getFeedTitles(response)),
    answeredRequest,
    loading: false,
    loadMore: false,
    ...getPagination(response),
    totalCount: response.totalDocuments,
  });

const setFirstFilteredPage = (state: StoreState, feed: FeedKey, { response, answeredRequest }: FeedPage) =>
  withFeedChanges(state, feed, {
    filteredData: prepareTitles(state, getFeedTitles(response)),
    answeredRequestForRefine: answeredRequest,
    loading: false,
    loadMore: false,
    defaultFilterPageIndex: 1,
    ...getFilteredPagination(response),
  });

/** Stores titles in the list that they were requested for. Without `answeredRequest`, that's the visible list. */
function setFirstPage(state: StoreState, page: FeedPage): StoreState {
  const feed = getFeedKey(page);
  if (!feed) return state;
  const isFiltered = page.answeredRequest?.isFiltered ?? getFilterState(state, page.pageName).applyFilter;
  return (isFiltered ? setFirstFilteredPage : setFirstUnfilteredPage)(state, feed, page);
}

const TITLE_FLAGS = ['liked', 'hidden', 'addedToWatchList'] as const;
const hasSameFlags = (title: TitleRecord, other: TitleRecord) =>
  TITLE_FLAGS.every((flag) => !title[flag] === !other[flag]);

/** Titles with unchanged flags stay the same objects, so that their cards don't re-render while the user scrolls. */
const refreshTitleFlags = (state: StoreState, titles: TitleRecord[]) =>
  addTitleFlags(state, titles).map((title, index) =>
    hasSameFlags(titles[index], title) ? titles[index] : title,
  );

/** Also updates the flags of the earlier titles, because the user's lists may have changed since they were loaded. */
const appendUnfilteredPage = (state: StoreState, feed: FeedKey, { response }: FeedPage) =>
  withFeedChanges(state, feed, {
    data: refreshTitleFlags(
      state,
      removeDuplicates([...state[feed].data, ...(getFeedTitles(response) ?? [])]),
    ),
    loadMore: false,
    ...getPagination(response),
  });

/** In this store, `INITIATE_...` actions send no request. They only prepare the state for one. */
export const feedCases = {
  TRACK_FIRST_PAGE_LOAD: (state, { pageName, isFiltered, load }: FirstPageLoadPayload) =>
    withFeedChanges(state, FEED_KEYS[pageName], {
      [isFiltered ? 'firstPageLoadForRefine' : 'firstPageLoad']: load,
    }),

  // For You
  /** Empties the For You feed if the payload names "ForYou". Otherwise, only resets its filters. */
  INITIATE_FETCH_RECOMMENDATIONS: (state, payload: PageNamePayload = '') =>
    getFeedKey(payload) === 'recommendations'
      ? withFeedChanges(state, 'recommendations', getEmptyUnfilteredList({ loading: true }))
      : clearReleaseYears(withRefineChanges(state, ['forYou'], unrefinedPage)),
  FETCH_RECOMMENDATIONS_SUCCESS: (state, page: FeedPage) =>
    setFirstUnfilteredPage(state, 'recommendations', page),
  FETCH_RECOMMENDATIONS_FAILURE: (state) =>
    withFeedChanges(state, 'recommendations', getEmptyUnfilteredList({ loading: false })),
  INITIATE_MORE_RECOMMENDATIONS: (state) => withFeedChanges(state, 'recommendations', { loadMore: true }),
  FETCH_MORE_RECOMMENDATIONS_SUCCESS: (state, page: FeedPage) =>
    appendUnfilteredPage(state, 'recommendations', page),
  // Cases are keyed by action type, and this action's type differs from its name.
  [actions.FETCH_MORE_RECOMMENDATIONS_FAILURE]: (state: StoreState) =>
    withFeedChanges(state, 'recommendations', { loadMore: false }),

  // The films or series of one streaming service
  INITIATE_FETCH_RECOMMENDATIONS_MOVIES_AND_SHOWS: (state, { isMovies = false }: { isMovies?: boolean }) => {
    const pills = { filterByMovies: isMovies, filterByShows: !isMovies, is_subscribed: false };
    const loadingState = withFeedChanges(
      state,
      'recommendationsForShowsAndMovies',
      getEmptyUnfilteredList({ loading: true }),
    );
    return withRefineChanges(clearReleaseYears(loadingState), ['forYouMoviesAndShows'], ({ sortType }) => ({
      ...unrefinedPage,
      sortType,
      filter: { ...unrefinedPage.filter, ...pills },
    }));
  },
  FETCH_RECOMMENDATIONS_SUCCESS_FOR_MOVIES_AND_SHOWS: (state, page: FeedPage) =>
    setFirstUnfilteredPage(state, 'recommendationsForShowsAndMovies', page),
  FETCH_RECOMMENDATIONS_FAILURE_FOR_MOVIES_AND_SHOWS: (state) =>
    withFeedChanges(state, 'recommendationsForShowsAndMovies', getEmptyUnfilteredList({ loading: false })),
  INITIATE_MORE_RECOMMENDATIONSFORMOVIESANDSHOWS: (state) =>
    withFeedChanges(state, 'recommendationsForShowsAndMovies', { loadMore: true }),
  FETCH_MORE_RECOMMENDATIONSFORMOVIESANDSHOWS_SUCCESS: (state, page: FeedPage) =>
    appendUnfilteredPage(state, 'recommendationsForShowsAndMovies', page),
  [actions.FETCH_MORE_RECOMMENDATIONSFORMOVIESANDSHOWS_FAILURE]: (state: StoreState) =>
    withFeedChanges(state, 'recommendationsForShowsAndMovies', { loadMore: false }),

  // The streaming calendar
  FETCH_RECOMMENDATIONS_SUCCESS_FOR_STREAMING_NOW: (state, { response }: FeedPage) => ({
    ...state,
    recommendationsForStreamingNow: {
      ...state.recommendationsForStreamingNow,
      data: {
        ...state.recommendationsForStreamingNow.data,
        filteredData: prepareTitles(state, response.result),
      },
      loading: false,
      loadMore: false,
      ...getPagination(response),
    },
  }),
  FETCH_RECOMMENDATIONS_FAILURE_FOR_STREAMING_NOW: (state) => ({
    ...state,
    recommendationsForStreamingNow: {
      ...state.recommendationsForStreamingNow,
      ...NO_PAGES,
      ...NO_FILTERED_PAGES,
      data: [],
      filteredData: [],
      loading: false,
      loadMore: false,
    },
  }),

  // The filtered list of For You or a service
  INITIATE_FILTERED_RECOMMENDATIONS: (state, payload: PageNamePayload) =>
    getFeedKey(payload)
      ? clearReleaseYears(
          withFeedChanges(state, getFeedKey(payload), getEmptyFilteredList({ loading: true })),
        )
      : state,
  FILTERED_RECOMMENDATIONS_SUCCESS: setFirstPage,
  FILTERED_RECOMMENDATIONS_FAILURE: (state, payload: PageNamePayload) =>
    withFeedChanges(state, getFeedKey(payload), getEmptyFilteredList({ loading: false })),

  INITIATE_MORE_FILTERED_RECOMMENDATIONS: (state, payload: PageNamePayload) =>
    withFeedChanges(state, getFeedKey(payload), { loadMore: true }),
  MORE_FILTERED_RECOMMENDATIONS_SUCCESS: (state, { response, pageName = '' }: FeedPage) => {
    const feed = getFeedKey(pageName);
    if (!feed) return state;
    return withFeedChanges(state, feed, {
      filteredData: removeDuplicates([
        ...state[feed].filteredData,
        ...addTitleFlags(state, getFeedTitles(response)),
      ]),
      ...getFilteredPagination(response),
      loadMore: false,
    });
  },
  // The payload may not say which feed failed, so this ends the loading state of both.
  MORE_FILTERED_RECOMMENDATIONS_FAILURE: (state) => {
    const nextState = withFeedChanges(state, 'recommendations', { loadMore: false });
    return withFeedChanges(nextState, 'recommendationsForShowsAndMovies', { loadMore: false });
  },

  LOAD_RELEASE_YEARS: (state, titles: TitleRecord[]) => {
    const years = new Set(titles.flatMap(({ release_year }) => release_year || []));
    const data = [...years].sort((a, b) => b - a).map((year, id) => ({ id, title: year }));
    return { ...state, releaseYears: { ...state.releaseYears, data } };
  },

  INITIATE_SORT_RECOMMENDATIONS: (state, pageName: string) =>
    pageName === SCREENS.FOR_YOU ? withFeedChanges(state, 'recommendations', { loading: true }) : state,
  SORT_RECOMMENDATIONS_SUCCESS: (state, page: FeedPage) =>
    setFirstPage(state, { ...page, pageName: SCREENS.FOR_YOU }),
  SORT_RECOMMENDATIONS_FAILURE: (state) => withFeedChanges(state, 'recommendations', { loading: false }),

  USER_FIRST_LIKE_DISLIKE_CLICK: (state, userFirstLikeOrDislikeClick: boolean) =>
    withFeedChanges(state, 'recommendations', { userFirstLikeOrDislikeClick }),
} satisfies Cases<StoreState, ContextActionType>;
