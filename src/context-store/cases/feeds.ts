import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import type { Cases } from '@/store/cases';
import { countersOf, NO_PAGES } from '@/store/shared/lists';
import { processMovieData } from '@/store/shared/titleFlags';
import type { PageAnswer } from '@/store/types';
import { newEntries } from '@/utils/title/titleIdentity';
import { actions, type ContextText } from '../actions';
import type { AnsweredRequest, FirstPageLoad, RecommendationList, StoreState } from '../types';

/** An answer of any feed: its titles lie under one of three names. */
type FeedAnswer = PageAnswer & { shows?: TitleRecord[]; result?: TitleRecord[]; movies?: TitleRecord[] };
type FeedPage = { response: FeedAnswer; pageName?: string; asked?: AnsweredRequest };
type Failure = Pick<FeedPage, 'pageName'>;

const NO_REFINED_PAGES = {
  nextPageForRefine: 0,
  lastPageForRefine: 0,
  currentPageForRefine: 0,
  totalCountForRefine: 0,
};

/** The feeds that can be filtered, by their pages. */
export const FEEDS = {
  [SCREENS.FOR_YOU]: 'recommendations',
  [SCREENS.FOR_YOU_SHOWS_AND_MOVIES]: 'recommendationsForShowsAndMovies',
} as const;
type FeedKey = (typeof FEEDS)[keyof typeof FEEDS];
const feedOf = (pageName: string): FeedKey | undefined => FEEDS[pageName as keyof typeof FEEDS];

type FirstPageNews = { pageName: keyof typeof FEEDS; isFiltered: boolean; load?: FirstPageLoad };

const change = <Key extends FeedKey>(state: StoreState, feed: Key, changes: Partial<RecommendationList>) => ({
  ...state,
  [feed]: { ...state[feed], ...changes },
});

const marked = (state: StoreState, titles?: TitleRecord[]) =>
  processMovieData(titles, state.userProfile, state.watchlist);
/** The titles of an answer, each once. */
const arrived = (state: StoreState, titles: TitleRecord[] = []) => marked(state, newEntries(titles));
/** Nothing when the answer is none about titles. */
export const titlesOf = ({ shows, result, movies }: FeedAnswer) => shows ?? result ?? movies;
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

const firstPage = (state: StoreState, feed: FeedKey, { response, asked }: FeedPage) =>
  change(state, feed, {
    data: arrived(state, titlesOf(response)),
    asked,
    loading: false,
    loadMore: false,
    ...countersOf(response),
    totalCount: response.totalDocuments,
  });

const firstFilteredPage = (state: StoreState, feed: FeedKey, { response, asked }: FeedPage) =>
  change(state, feed, {
    filteredData: arrived(state, titlesOf(response)),
    askedForRefine: asked,
    loading: false,
    loadMore: false,
    ...refinedPagesOf(response),
  });

const MARKS = ['liked', 'hidden', 'addedToWatchList'] as const;
const hasSameMarks = (title: TitleRecord, other: TitleRecord) =>
  MARKS.every((mark) => !title[mark] === !other[mark]);

/** Titles without a new mark stay the same records, so that their cards need no new drawing while somebody scrolls. */
const markedAnew = (state: StoreState, titles: TitleRecord[]) =>
  marked(state, titles).map((title, place) => (hasSameMarks(titles[place], title) ? titles[place] : title));

/** A further plain page. The person may have liked some of the titles before it meanwhile. */
const joined = (state: StoreState, feed: FeedKey, { response }: FeedPage) =>
  change(state, feed, {
    data: markedAnew(state, newEntries([...state[feed].data, ...(titlesOf(response) ?? [])])),
    loadMore: false,
    ...countersOf(response),
  });

/**
 * The For You feed, the New tab's calendar and the titles of one streaming service. `INITIATE_…` asks no server: it notes
 * that a load begins, and that of a first page empties the feed.
 */
export const feedCases = {
  TELL_OF_FIRST_PAGE: (state, { pageName, isFiltered, load }: FirstPageNews) =>
    change(state, FEEDS[pageName], { [isFiltered ? 'loadForRefine' : 'load']: load }),

  INITIATE_FETCH_RECOMMENDATIONS: (state) => change(state, 'recommendations', noTitles(true)),
  FETCH_RECOMMENDATIONS_SUCCESS: (state, page: FeedPage) => firstPage(state, 'recommendations', page),
  FETCH_RECOMMENDATIONS_FAILURE: (state) => change(state, 'recommendations', noTitles(false)),
  INITIATE_MORE_RECOMMENDATIONS: (state) => change(state, 'recommendations', { loadMore: true }),
  FETCH_MORE_RECOMMENDATIONS_SUCCESS: (state, page: FeedPage) => joined(state, 'recommendations', page),
  [actions.FETCH_MORE_RECOMMENDATIONS_FAILURE]: (state: StoreState) =>
    change(state, 'recommendations', { loadMore: false }),

  INITIATE_FETCH_RECOMMENDATIONS_MOVIES_AND_SHOWS: (state) =>
    change(state, 'recommendationsForShowsAndMovies', noTitles(true)),
  FETCH_RECOMMENDATIONS_SUCCESS_FOR_MOVIES_AND_SHOWS: (state, page: FeedPage) =>
    firstPage(state, 'recommendationsForShowsAndMovies', page),
  FETCH_RECOMMENDATIONS_FAILURE_FOR_MOVIES_AND_SHOWS: (state) =>
    change(state, 'recommendationsForShowsAndMovies', noTitles(false)),
  INITIATE_MORE_RECOMMENDATIONSFORMOVIESANDSHOWS: (state) =>
    change(state, 'recommendationsForShowsAndMovies', { loadMore: true }),
  FETCH_MORE_RECOMMENDATIONSFORMOVIESANDSHOWS_SUCCESS: (state, page: FeedPage) =>
    joined(state, 'recommendationsForShowsAndMovies', page),
  [actions.FETCH_MORE_RECOMMENDATIONSFORMOVIESANDSHOWS_FAILURE]: (state: StoreState) =>
    change(state, 'recommendationsForShowsAndMovies', { loadMore: false }),

  FETCH_RECOMMENDATIONS_SUCCESS_FOR_STREAMING_NOW: (state, { response }: FeedPage) => ({
    ...state,
    recommendationsForStreamingNow: {
      ...state.recommendationsForStreamingNow,
      data: { ...state.recommendationsForStreamingNow.data, filteredData: arrived(state, response.result) },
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

  INITIATE_FILTERED_RECOMMENDATIONS: (state, { pageName = '' }: Failure) => {
    const feed = feedOf(pageName);
    return feed ? change(state, feed, noRefinedTitles(true)) : state;
  },
  FILTERED_RECOMMENDATIONS_SUCCESS: (state, page: FeedPage) => {
    const feed = feedOf(page.pageName ?? '');
    return feed ? firstFilteredPage(state, feed, page) : state;
  },
  FILTERED_RECOMMENDATIONS_FAILURE: (state, { pageName = '' }: Failure) => {
    const feed = feedOf(pageName);
    return feed ? change(state, feed, noRefinedTitles(false)) : state;
  },

  INITIATE_MORE_FILTERED_RECOMMENDATIONS: (state, { pageName = '' }: Failure) => {
    const feed = feedOf(pageName);
    return feed ? change(state, feed, { loadMore: true }) : state;
  },
  MORE_FILTERED_RECOMMENDATIONS_SUCCESS: (state, { response, pageName = '' }: FeedPage) => {
    const feed = feedOf(pageName);
    if (!feed) return state;
    return change(state, feed, {
      filteredData: newEntries([...state[feed].filteredData, ...marked(state, titlesOf(response))]),
      ...refinedPagesOf(response),
      loadMore: false,
    });
  },
  // Not every sender says which feed it was; what is on the screen stays there in any case.
  MORE_FILTERED_RECOMMENDATIONS_FAILURE: (state) =>
    change(change(state, 'recommendations', { loadMore: false }), 'recommendationsForShowsAndMovies', {
      loadMore: false,
    }),

  INITIATE_SORT_RECOMMENDATIONS: (state, pageName: string) =>
    pageName === SCREENS.FOR_YOU ? change(state, 'recommendations', { loading: true }) : state,
  SORT_RECOMMENDATIONS_SUCCESS: (state, page: FeedPage) => {
    const sorted = state.refine.forYou.applyFilter ? firstFilteredPage : firstPage;
    return sorted(state, 'recommendations', page);
  },
  SORT_RECOMMENDATIONS_FAILURE: (state) => change(state, 'recommendations', { loading: false }),

  USER_FIRST_LIKE_DISLIKE_CLICK: (state, userFirstLikeOrDislikeClick: boolean) =>
    change(state, 'recommendations', { userFirstLikeOrDislikeClick }),
} satisfies Cases<StoreState, ContextText>;
