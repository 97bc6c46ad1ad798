import type { HomeWidgetEntry, Pagination, TitleRecord, CriticReviewRecord } from '@/constants/records';
import type { Cases } from '@/store/cases';
import { getPagination } from '@/store/shared/lists';
import { processMovieData } from '@/store/shared/titleFlags';
import { removeDuplicates } from '@/utils/title/titleIdentity';
import type { ContextActionType } from '../actions';
import type { Article, HomeSection, StoreState } from '../types';

type Articles = (Article | null | undefined)[];
type NewsPage = Pagination & { news?: Articles };
type EditorialList = 'news' | 'quiz' | 'podcast' | 'interviews' | 'listicles' | 'reviews';

const removeNulls = (articles: Articles = []) => articles.filter((article) => article != null);

const withWidgetChanges = (
  state: StoreState,
  changes: Partial<StoreState['home']['widgets']>,
): StoreState => ({
  ...state,
  home: { ...state.home, widgets: { ...state.home.widgets, ...changes } },
});
const setSection = (state: StoreState, key: string, content: HomeSection) =>
  withWidgetChanges(state, { sections: { ...state.home.widgets.sections, [key]: content } });

const setArticles =
  (list: EditorialList) =>
  (state: StoreState, { data }: { data: Articles }): StoreState => ({
    ...state,
    home: { ...state.home, [list]: { ...state.home[list], loading: false, data } },
  });
/** Empties a list while it loads, or if loading fails. */
const clearArticles =
  (list: EditorialList, { loading = false }: { loading?: boolean } = {}) =>
  (state: StoreState): StoreState => ({
    ...state,
    home: { ...state.home, [list]: { ...state.home[list], loading, data: [] } },
  });
const setArticleDetails =
  (key: 'newsDetails' | 'commonReviewDetails', { loading = false }: { loading?: boolean } = {}) =>
  (state: StoreState, data: Article = {}): StoreState => ({
    ...state,
    [key]: { ...state[key], loading, data },
  });

const withCriticReviewChanges = (
  state: StoreState,
  changes: Partial<StoreState['criticsReview']>,
): StoreState => ({
  ...state,
  criticsReview: { ...state.criticsReview, loadMore: false, ...changes },
});

const withNewsRoomChanges = (
  state: StoreState,
  changes: Partial<StoreState['newsRoomContents']>,
): StoreState => ({
  ...state,
  newsRoomContents: { ...state.newsRoomContents, ...changes },
});

const setTimeToKillMovies = (
  state: StoreState,
  timeToKillMovies: StoreState['home']['timeToKillMovies'],
): StoreState => ({ ...state, home: { ...state.home, timeToKillMovies } });

export const homeAndArticleCases = {
  INITIATE_HOME_SCREEN_WIDGET_LIST: (state) => withWidgetChanges(state, { loading: true, data: [] }),
  FETCH_HOME_SCREEN_WIDGET_LIST_SUCCESS: (state, data: HomeWidgetEntry[]) =>
    withWidgetChanges(state, { loading: false, data }),
  FETCH_HOME_SCREEN_WIDGET_LIST_FAILURE: (state) => withWidgetChanges(state, { loading: false, data: [] }),

  INITIATE_FETCH_SECTION_DATA: (state, { section }: { section: string }) =>
    setSection(state, section, { loading: true, data: [], actualData: [] }),
  FETCH_SECTION_DATA_SUCCESS: (state, { section, data }: { section: string; data: unknown[] }) =>
    setSection(state, section, { ...state.home.widgets.sections[section], loading: false, data }),
  FETCH_SECTION_DATA_FAILURE: (state, section: string) =>
    setSection(state, section, { loading: false, data: [], actualData: [] }),

  // Home only dispatches the `SUCCESS` actions, so that the old articles stay on the screen until new ones arrive.
  INITIATE_FETCH_NEWS_FOR_HOME: clearArticles('news', { loading: true }),
  FETCH_NEWS_FOR_HOME_SUCCESS: setArticles('news'),
  FETCH_NEWS_FOR_HOME_FAILURE: clearArticles('news'),
  INITIATE_FETCH_QUIZ_FOR_HOME: clearArticles('quiz', { loading: true }),
  FETCH_QUIZ_FOR_HOME_SUCCESS: setArticles('quiz'),
  FETCH_QUIZ_FOR_HOME_FAILURE: clearArticles('quiz'),
  INITIATE_FETCH_PODCAST_FOR_HOME: clearArticles('podcast', { loading: true }),
  FETCH_PODCAST_FOR_HOME_SUCCESS: setArticles('podcast'),
  FETCH_PODCAST_FOR_HOME_FAILURE: clearArticles('podcast'),
  INITIATE_FETCH_INTERVIEWS_FOR_HOME: clearArticles('interviews', { loading: true }),
  FETCH_INTERVIEWS_FOR_HOME_SUCCESS: setArticles('interviews'),
  FETCH_INTERVIEWS_FOR_HOME_FAILURE: clearArticles('interviews'),
  INITIATE_FETCH_LISTICLES_NEWS_FOR_HOME: clearArticles('listicles', { loading: true }),
  FETCH_LISTICLES_NEWS_FOR_HOME_SUCCESS: setArticles('listicles'),
  FETCH_LISTICLES_NEWS_FOR_HOME_FAILURE: clearArticles('listicles'),
  INITIATE_FETCH_REVIEWS_NEWS_FOR_HOME: clearArticles('reviews', { loading: true }),
  FETCH_REVIEWS_NEWS_FOR_HOME_SUCCESS: setArticles('reviews'),
  FETCH_REVIEWS_NEWS_FOR_HOME_FAILURE: clearArticles('reviews'),

  INITIATE_FETCH_NEWS_CONTENT_BY_ID: setArticleDetails('newsDetails', { loading: true }),
  FETCH_NEWS_CONTENT_BY_ID_SUCCESS: setArticleDetails('newsDetails'),
  FETCH_NEWS_CONTENT_BY_ID_FAILURE: setArticleDetails('newsDetails'),
  MOVIES_AND_SHOWS_FROM_LISTICLE: (state, { moviesAndShows }: { moviesAndShows: TitleRecord[] }) => ({
    ...state,
    newsDetails: { ...state.newsDetails, moviesAndShows },
  }),
  INITIATE_FETCH_CONTENT_REVIEW_BY_ID: setArticleDetails('commonReviewDetails', { loading: true }),
  FETCH_CONTENT_REVIEW_BY_ID_SUCCESS: setArticleDetails('commonReviewDetails'),
  FETCH_CONTENT_REVIEW_BY_ID_FAILURE: setArticleDetails('commonReviewDetails'),

  INITIATE_FETCH_CRITICS_REVIEW: (state) => withCriticReviewChanges(state, { loading: true, data: [] }),
  FETCH_CRITICS_REVIEW_SUCCESS: (state, data: readonly CriticReviewRecord[]) =>
    withCriticReviewChanges(state, { loading: false, data: [...data] }),
  FETCH_CRITICS_REVIEW_FAILURE: (state) => withCriticReviewChanges(state, { loading: false }),

  INITIATE_FETCH_TIME_TO_KILL_MOVIES: (state) => setTimeToKillMovies(state, { loading: true, data: [] }),
  FETCH_TIME_TO_KILL_MOVIES_SUCCESS: (state, { data }: { data: TitleRecord[] }) =>
    setTimeToKillMovies(state, {
      loading: false,
      data: processMovieData(removeDuplicates(data), state.userProfile, state.watchlist),
    }),
  FETCH_TIME_TO_KILL_MOVIES_FAILURE: (state) => setTimeToKillMovies(state, { loading: false, data: [] }),

  INITIATE_NEWS_ROOM_CONTENTS: (state) => withNewsRoomChanges(state, { loading: true, data: [] }),
  FETCH_NEWS_ROOM_CONTENTS_SUCCESS: (state, page: NewsPage) =>
    withNewsRoomChanges(state, {
      loading: false,
      data: removeDuplicates(removeNulls(page.news)),
      ...getPagination(page),
    }),
  FETCH_NEWS_ROOM_CONTENTS_FAILURE: (state) => withNewsRoomChanges(state, { loading: false, data: [] }),
  INITIATE_MORE_NEWS_ROOM_CONTENTS: (state) => withNewsRoomChanges(state, { loadMore: true }),
  FETCH_MORE_NEWS_ROOM_CONTENTS_SUCCESS: (state, page: NewsPage) =>
    withNewsRoomChanges(state, {
      loadMore: false,
      data: removeDuplicates([...state.newsRoomContents.data, ...removeNulls(page.news)]),
      ...getPagination(page),
    }),
  // Newsroom lists dispatch this when they reload or close, so it also removes their articles.
  FETCH_MORE_NEWS_ROOM_CONTENTS_FAILURE: (state) => withNewsRoomChanges(state, { loadMore: false, data: [] }),

  INITIATE_FETCH_SUPPORT_PAGES: (state) => ({
    ...state,
    supportPages: { loading: true, data: state.supportPages?.data ?? {} },
  }),
  FETCH_SUPPORT_PAGES_SUCCESS: (state, data: Record<string, string>) => ({
    ...state,
    supportPages: { loading: false, data },
  }),
  // Keep the previous URLs, so that users can still open the support pages.
  FETCH_SUPPORT_PAGES_FAILURE: (state) => ({
    ...state,
    supportPages: { loading: false, data: state.supportPages?.data ?? {} },
  }),

  INITIATE_FETCH_ABOUTUS_CONTENTS: (state) => ({ ...state, aboutUsContent: { loading: true, data: {} } }),
  FETCH_ABOUTUS_CONTENTS_SUCCESS: (state, data: { content?: string }) => ({
    ...state,
    aboutUsContent: { loading: false, data },
  }),
  FETCH_ABOUTUS_CONTENTS_FAILURE: (state) => ({ ...state, aboutUsContent: { loading: false, data: {} } }),

  SHOWHIDEHOMESCREENCTA: (state, showHideHomeScreenCTA: boolean) => ({ ...state, showHideHomeScreenCTA }),
} satisfies Cases<StoreState, ContextActionType>;
