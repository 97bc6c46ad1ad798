import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import type { Cases } from '@/store/cases';
import { changePages } from '@/store/reducers/refineChoices';
import { unrefinedPage } from '@/store/reducers/initialRefineState';
import { countersOf, NO_PAGES } from '@/store/shared/lists';
import { getRefinePage } from '@/store/shared/refinePages';
import { processMovieData } from '@/store/shared/titleFlags';
import type { PageAnswer } from '@/store/types';
import { removeDuplicates } from '@/utils/title/titleIdentity';
import { actions, type ContextActionType } from '../actions';
import type { AnsweredRequest, FirstPageLoad, RecommendationList, StoreState } from '../types';

/** A response for any feed. The titles are in one of three fields. */
type FeedAnswer = PageAnswer & { shows?: TitleRecord[]; result?: TitleRecord[]; movies?: TitleRecord[] };
type FeedPage = { response: FeedAnswer; pageName?: string; asked?: AnsweredRequest };
/** Some events carry only the name of a page, others include it in an object. */
type PagePayload = string | { pageName?: string };

const NO_REFINED_PAGES = {
  nextPageForRefine: 0,
  lastPageForRefine: 0,
  currentPageForRefine: 0,
  totalCountForRefine: 0,
  defaultFilterPageIndex: 0,
};

/** The feeds that can be filtered, keyed by page name. */
export const FEEDS = {
  [SCREENS.FOR_YOU]: 'recommendations',
  [SCREENS.FOR_YOU_SHOWS_AND_MOVIES]: 'recommendationsForShowsAndMovies',
} as const;
type FeedKey = (typeof FEEDS)[keyof typeof FEEDS];
const feedOf = (news: PagePayload): FeedKey | undefined =>
  FEEDS[(typeof news === 'string' ? news : news.pageName) as keyof typeof FEEDS];

type FirstPagePayload = { pageName: keyof typeof FEEDS; isFiltered: boolean; load?: FirstPageLoad };

const change = (
  state: StoreState,
  feed: FeedKey | undefined,
  changes: Partial<RecommendationList>,
): StoreState => (feed ? { ...state, [feed]: { ...state[feed], ...changes } } : state);

const withoutYears = (state: StoreState): StoreState => ({
  ...state,
  releaseYears: { data: [], selectedReleaseYear: [] },
});

const withUserMarks = (state: StoreState, titles?: TitleRecord[]) =>
  processMovieData(titles, state.userProfile, state.watchlist);
/** The titles of a response, without duplicates. */
const toMarkedTitles = (state: StoreState, titles: TitleRecord[] = []) =>
  withUserMarks(state, removeDuplicates(titles));
/** Undefined if the response has no list of titles. */
export const getFeedTitles = ({ shows, result, movies }: FeedAnswer) => shows ?? result ?? movies;
const refinedPagesOf = (answer: FeedAnswer) => ({
  nextPageForRefine: answer.nextPage,
  lastPageForRefine: answer.lastPage,
  currentPageForRefine: answer.currentPage,
  totalCountForRefine: answer.totalDocuments,
});

const noTitles = (loading: boolean): Partial<RecommendationList> => ({
  data: [],
  asked: undefined,
  loading,
  loadMore: false,
  totalCount: 0,
  ...NO_PAGES,
});
const noRefinedTitles = (loading: boolean): Partial<RecommendationList> => ({
  filteredData: [],
  askedForRefine: undefined,
  loading,
  loadMore: false,
  ...NO_REFINED_PAGES,
});

const setFirstPage = (state: StoreState, feed: FeedKey, { response, asked }: FeedPage) =>
  change(state, feed, {
    data: toMarkedTitles(state, getFeedTitles(response)),
    asked,
    loading: false,
    loadMore: false,
    ...countersOf(response),
    totalCount: response.totalDocuments,
  });

const setFirstFilteredPage = (state: StoreState, feed: FeedKey, { response, asked }: FeedPage) =>
  change(state, feed, {
    filteredData: toMarkedTitles(state, getFeedTitles(response)),
    askedForRefine: asked,
    loading: false,
    loadMore: false,
    defaultFilterPageIndex: 1,
    ...refinedPagesOf(response),
  });

/** Pages say which of their two lists they have requested. Otherwise, it's the one they show. */
function setVisibleFirstPage(state: StoreState, page: FeedPage): StoreState {
  const feed = feedOf(page);
  if (!feed) return state;
  const isFiltered = page.asked?.isFiltered ?? getRefinePage(state, page.pageName).applyFilter;
  return (isFiltered ? setFirstFilteredPage : setFirstPage)(state, feed, page);
}

const MARKS = ['liked', 'hidden', 'addedToWatchList'] as const;
const hasSameMarks = (title: TitleRecord, other: TitleRecord) =>
  MARKS.every((mark) => !title[mark] === !other[mark]);

/** Titles with unchanged marks stay the same objects, so that their cards don't re-render while the user scrolls. */
const refreshUserMarks = (state: StoreState, titles: TitleRecord[]) =>
  withUserMarks(state, titles).map((title, place) =>
    hasSameMarks(titles[place], title) ? titles[place] : title,
  );

/** Appends the next plain page. The user may have liked some of the earlier titles in the meantime. */
const appendPage = (state: StoreState, feed: FeedKey, { response }: FeedPage) =>
  change(state, feed, {
    data: refreshUserMarks(
      state,
      removeDuplicates([...state[feed].data, ...(getFeedTitles(response) ?? [])]),
    ),
    loadMore: false,
    ...countersOf(response),
  });

/**
 * The For You feed, the New tab's calendar and the titles of one streaming service. `INITIATE_...` sends no request: it
 * marks the start of a load and, for a first page, empties the feed.
 */
export const feedCases = {
  TRACK_FIRST_PAGE_LOAD: (state, { pageName, isFiltered, load }: FirstPagePayload) =>
    change(state, FEEDS[pageName], { [isFiltered ? 'loadForRefine' : 'load']: load }),

  /** Without a page name, only resets the filters of For You. */
  INITIATE_FETCH_RECOMMENDATIONS: (state, news: PagePayload = '') =>
    feedOf(news) === 'recommendations'
      ? change(state, 'recommendations', noTitles(true))
      : withoutYears(changePages(state, ['forYou'], unrefinedPage)),
  FETCH_RECOMMENDATIONS_SUCCESS: (state, page: FeedPage) => setFirstPage(state, 'recommendations', page),
  FETCH_RECOMMENDATIONS_FAILURE: (state) => change(state, 'recommendations', noTitles(false)),
  INITIATE_MORE_RECOMMENDATIONS: (state) => change(state, 'recommendations', { loadMore: true }),
  FETCH_MORE_RECOMMENDATIONS_SUCCESS: (state, page: FeedPage) => appendPage(state, 'recommendations', page),
  [actions.FETCH_MORE_RECOMMENDATIONS_FAILURE]: (state: StoreState) =>
    change(state, 'recommendations', { loadMore: false }),

  INITIATE_FETCH_RECOMMENDATIONS_MOVIES_AND_SHOWS: (state, { isMovies = false }: { isMovies?: boolean }) => {
    const pills = { filterByMovies: isMovies, filterByShows: !isMovies, is_subscribed: false };
    const waiting = change(state, 'recommendationsForShowsAndMovies', noTitles(true));
    return changePages(withoutYears(waiting), ['forYouMoviesAndShows'], ({ sortType }) => ({
      ...unrefinedPage,
      sortType,
      filter: { ...unrefinedPage.filter, ...pills },
    }));
  },
  FETCH_RECOMMENDATIONS_SUCCESS_FOR_MOVIES_AND_SHOWS: (state, page: FeedPage) =>
    setFirstPage(state, 'recommendationsForShowsAndMovies', page),
  FETCH_RECOMMENDATIONS_FAILURE_FOR_MOVIES_AND_SHOWS: (state) =>
    change(state, 'recommendationsForShowsAndMovies', noTitles(false)),
  INITIATE_MORE_RECOMMENDATIONSFORMOVIESANDSHOWS: (state) =>
    change(state, 'recommendationsForShowsAndMovies', { loadMore: true }),
  FETCH_MORE_RECOMMENDATIONSFORMOVIESANDSHOWS_SUCCESS: (state, page: FeedPage) =>
    appendPage(state, 'recommendationsForShowsAndMovies', page),
  [actions.FETCH_MORE_RECOMMENDATIONSFORMOVIESANDSHOWS_FAILURE]: (state: StoreState) =>
    change(state, 'recommendationsForShowsAndMovies', { loadMore: false }),

  FETCH_RECOMMENDATIONS_SUCCESS_FOR_STREAMING_NOW: (state, { response }: FeedPage) => ({
    ...state,
    recommendationsForStreamingNow: {
      ...state.recommendationsForStreamingNow,
      data: {
        ...state.recommendationsForStreamingNow.data,
        filteredData: toMarkedTitles(state, response.result),
      },
      loading: false,
      loadMore: false,
      ...countersOf(response),
    },
  }),
  FETCH_RECOMMENDATIONS_FAILURE_FOR_STREAMING_NOW: (state) => ({
    ...state,
    recommendationsForStreamingNow: {
      ...state.recommendationsForStreamingNow,
      ...NO_PAGES,
      ...NO_REFINED_PAGES,
      data: [],
      filteredData: [],
      loading: false,
      loadMore: false,
    },
  }),

  INITIATE_FILTERED_RECOMMENDATIONS: (state, news: PagePayload) =>
    feedOf(news) ? withoutYears(change(state, feedOf(news), noRefinedTitles(true))) : state,
  FILTERED_RECOMMENDATIONS_SUCCESS: setVisibleFirstPage,
  FILTERED_RECOMMENDATIONS_FAILURE: (state, news: PagePayload) =>
    change(state, feedOf(news), noRefinedTitles(false)),

  INITIATE_MORE_FILTERED_RECOMMENDATIONS: (state, news: PagePayload) =>
    change(state, feedOf(news), { loadMore: true }),
  MORE_FILTERED_RECOMMENDATIONS_SUCCESS: (state, { response, pageName = '' }: FeedPage) => {
    const feed = feedOf(pageName);
    if (!feed) return state;
    return change(state, feed, {
      filteredData: removeDuplicates([
        ...state[feed].filteredData,
        ...withUserMarks(state, getFeedTitles(response)),
      ]),
      ...refinedPagesOf(response),
      loadMore: false,
    });
  },
  // The payload may not say which feed failed, so this applies to both. Their titles stay.
  MORE_FILTERED_RECOMMENDATIONS_FAILURE: (state) =>
    change(change(state, 'recommendations', { loadMore: false }), 'recommendationsForShowsAndMovies', {
      loadMore: false,
    }),

  /** The release years of these titles to choose from, latest first. */
  LOAD_RELEASE_YEARS: (state, titles: TitleRecord[]) => {
    const years = new Set(titles.flatMap(({ release_year }) => release_year || []));
    const data = [...years].sort((a, b) => b - a).map((title, id) => ({ id, title }));
    return { ...state, releaseYears: { ...state.releaseYears, data } };
  },

  INITIATE_SORT_RECOMMENDATIONS: (state, pageName: string) =>
    pageName === SCREENS.FOR_YOU ? change(state, 'recommendations', { loading: true }) : state,
  SORT_RECOMMENDATIONS_SUCCESS: (state, page: FeedPage) =>
    setVisibleFirstPage(state, { ...page, pageName: SCREENS.FOR_YOU }),
  SORT_RECOMMENDATIONS_FAILURE: (state) => change(state, 'recommendations', { loading: false }),

  USER_FIRST_LIKE_DISLIKE_CLICK: (state, userFirstLikeOrDislikeClick: boolean) =>
    change(state, 'recommendations', { userFirstLikeOrDislikeClick }),
} satisfies Cases<StoreState, ContextActionType>;
