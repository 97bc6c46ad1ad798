import type { HomeWidgetEntry, PageCounters, TitleRecord, CriticReviewRecord } from '@/constants/records';
import type { Cases } from '@/store/cases';
import { countersOf } from '@/store/shared/lists';
import { processMovieData } from '@/store/shared/titleFlags';
import { newEntries } from '@/utils/title/titleIdentity';
import type { ContextText } from '../actions';
import type { Article, HomeSection, StoreState } from '../types';

type Articles = (Article | null | undefined)[];
type NewsPage = PageCounters & { news?: Articles };
type EditorialList = 'news' | 'quiz' | 'podcast' | 'interviews' | 'listicles' | 'reviews';

const present = (articles: Articles = []) => articles.filter((article) => article != null);

const changeWidgets = (state: StoreState, changes: Partial<StoreState['home']['widgets']>): StoreState => ({
  ...state,
  home: { ...state.home, widgets: { ...state.home.widgets, ...changes } },
});
const putSection = (state: StoreState, section: string, entry: HomeSection) =>
  changeWidgets(state, { sections: { ...state.home.widgets.sections, [section]: entry } });

const fill =
  (list: EditorialList) =>
  (state: StoreState, { data }: { data: Articles }): StoreState => ({
    ...state,
    home: { ...state.home, [list]: { ...state.home[list], loading: false, data } },
  });
/** The articles are loading, or failed to load. */
const empty =
  (list: EditorialList, loading = false) =>
  (state: StoreState): StoreState => ({
    ...state,
    home: { ...state.home, [list]: { ...state.home[list], loading, data: [] } },
  });
/** The open article or review. Empty while it loads, and if that fails. */
const open =
  (key: 'newsDetails' | 'commonReviewDetails', loading = false) =>
  (state: StoreState, data: Article = {}): StoreState => ({
    ...state,
    [key]: { ...state[key], loading, data },
  });

const changeReviews = (state: StoreState, changes: Partial<StoreState['criticsReview']>): StoreState => ({
  ...state,
  criticsReview: { ...state.criticsReview, loadMore: false, ...changes },
});

const changeNewsRoom = (state: StoreState, changes: Partial<StoreState['newsRoomContents']>): StoreState => ({
  ...state,
  newsRoomContents: { ...state.newsRoomContents, ...changes },
});

const changeTimeToKill = (
  state: StoreState,
  timeToKillMovies: StoreState['home']['timeToKillMovies'],
): StoreState => ({ ...state, home: { ...state.home, timeToKillMovies } });

/** The Home tab, the newsroom, and open articles and reviews. */
export const homeAndArticleCases = {
  INITIATE_HOME_SCREEN_WIDGET_LIST: (state) => changeWidgets(state, { loading: true, data: [] }),
  FETCH_HOME_SCREEN_WIDGET_LIST_SUCCESS: (state, data: HomeWidgetEntry[]) =>
    changeWidgets(state, { loading: false, data }),
  FETCH_HOME_SCREEN_WIDGET_LIST_FAILURE: (state) => changeWidgets(state, { loading: false, data: [] }),

  INITIATE_FETCH_SECTION_DATA: (state, { section }: { section: string }) =>
    putSection(state, section, { loading: true, data: [], actualData: [] }),
  FETCH_SECTION_DATA_SUCCESS: (state, { section, data }: { section: string; data: unknown[] }) =>
    putSection(state, section, { ...state.home.widgets.sections[section], loading: false, data }),
  FETCH_SECTION_DATA_FAILURE: (state, section: string) =>
    putSection(state, section, { loading: false, data: [], actualData: [] }),

  // Home only dispatches the successes, so that the old articles stay on screen until new ones arrive.
  INITIATE_FETCH_NEWS_FOR_HOME: empty('news', true),
  FETCH_NEWS_FOR_HOME_SUCCESS: fill('news'),
  FETCH_NEWS_FOR_HOME_FAILURE: empty('news'),
  INITIATE_FETCH_QUIZ_FOR_HOME: empty('quiz', true),
  FETCH_QUIZ_FOR_HOME_SUCCESS: fill('quiz'),
  FETCH_QUIZ_FOR_HOME_FAILURE: empty('quiz'),
  INITIATE_FETCH_PODCAST_FOR_HOME: empty('podcast', true),
  FETCH_PODCAST_FOR_HOME_SUCCESS: fill('podcast'),
  FETCH_PODCAST_FOR_HOME_FAILURE: empty('podcast'),
  INITIATE_FETCH_INTERVIEWS_FOR_HOME: empty('interviews', true),
  FETCH_INTERVIEWS_FOR_HOME_SUCCESS: fill('interviews'),
  FETCH_INTERVIEWS_FOR_HOME_FAILURE: empty('interviews'),
  INITIATE_FETCH_LISTICLES_NEWS_FOR_HOME: empty('listicles', true),
  FETCH_LISTICLES_NEWS_FOR_HOME_SUCCESS: fill('listicles'),
  FETCH_LISTICLES_NEWS_FOR_HOME_FAILURE: empty('listicles'),
  INITIATE_FETCH_REVIEWS_NEWS_FOR_HOME: empty('reviews', true),
  FETCH_REVIEWS_NEWS_FOR_HOME_SUCCESS: fill('reviews'),
  FETCH_REVIEWS_NEWS_FOR_HOME_FAILURE: empty('reviews'),

  INITIATE_FETCH_NEWS_CONTENT_BY_ID: open('newsDetails', true),
  FETCH_NEWS_CONTENT_BY_ID_SUCCESS: open('newsDetails'),
  FETCH_NEWS_CONTENT_BY_ID_FAILURE: open('newsDetails'),
  MOVIES_AND_SHOWS_FROM_LISTICLE: (state, { moviesAndShows }: { moviesAndShows: TitleRecord[] }) => ({
    ...state,
    newsDetails: { ...state.newsDetails, moviesAndShows },
  }),
  INITIATE_FETCH_CONTENT_REVIEW_BY_ID: open('commonReviewDetails', true),
  FETCH_CONTENT_REVIEW_BY_ID_SUCCESS: open('commonReviewDetails'),
  FETCH_CONTENT_REVIEW_BY_ID_FAILURE: open('commonReviewDetails'),

  INITIATE_FETCH_CRITICS_REVIEW: (state) => changeReviews(state, { loading: true, data: [] }),
  FETCH_CRITICS_REVIEW_SUCCESS: (state, data: readonly CriticReviewRecord[]) =>
    changeReviews(state, { loading: false, data: [...data] }),
  FETCH_CRITICS_REVIEW_FAILURE: (state) => changeReviews(state, { loading: false }),

  INITIATE_FETCH_TIME_TO_KILL_MOVIES: (state) => changeTimeToKill(state, { loading: true, data: [] }),
  FETCH_TIME_TO_KILL_MOVIES_SUCCESS: (state, { data }: { data: TitleRecord[] }) =>
    changeTimeToKill(state, {
      loading: false,
      data: processMovieData(newEntries(data), state.userProfile, state.watchlist),
    }),
  FETCH_TIME_TO_KILL_MOVIES_FAILURE: (state) => changeTimeToKill(state, { loading: false, data: [] }),

  INITIATE_NEWS_ROOM_CONTENTS: (state) => changeNewsRoom(state, { loading: true, data: [] }),
  FETCH_NEWS_ROOM_CONTENTS_SUCCESS: (state, page: NewsPage) =>
    changeNewsRoom(state, {
      loading: false,
      data: newEntries(present(page.news)),
      ...countersOf(page),
    }),
  FETCH_NEWS_ROOM_CONTENTS_FAILURE: (state) => changeNewsRoom(state, { loading: false, data: [] }),
  INITIATE_MORE_NEWS_ROOM_CONTENTS: (state) => changeNewsRoom(state, { loadMore: true }),
  FETCH_MORE_NEWS_ROOM_CONTENTS_SUCCESS: (state, page: NewsPage) =>
    changeNewsRoom(state, {
      loadMore: false,
      data: newEntries([...state.newsRoomContents.data, ...present(page.news)]),
      ...countersOf(page),
    }),
  FETCH_MORE_NEWS_ROOM_CONTENTS_FAILURE: (state) => changeNewsRoom(state, { loadMore: false, data: [] }),

  INITIATE_FETCH_SUPPORT_PAGES: (state) => ({
    ...state,
    supportPages: { loading: true, data: state.supportPages?.data ?? {} },
  }),
  FETCH_SUPPORT_PAGES_SUCCESS: (state, data: Record<string, string>) => ({
    ...state,
    supportPages: { loading: false, data },
  }),
  // The URLs from the last response still lead to help.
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
} satisfies Cases<StoreState, ContextText>;
