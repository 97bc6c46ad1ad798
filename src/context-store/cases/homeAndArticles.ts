import type { HomeWidgetEntry, PageCounters, TitleRecord, TitleReviewRecord } from '@/constants/records';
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

const editorial =
  (list: EditorialList, loading: boolean, data: Articles) =>
  (state: StoreState): StoreState => ({
    ...state,
    home: { ...state.home, [list]: { ...state.home[list], loading, data } },
  });
const ask = (list: EditorialList) => editorial(list, true, []);
const drop = (list: EditorialList) => editorial(list, false, []);
const fill =
  (list: EditorialList) =>
  (state: StoreState, { data }: { data: Articles }) =>
    editorial(list, false, data)(state);

const change = <Key extends 'newsRoomContents' | 'newsDetails' | 'commonReviewDetails' | 'criticsReview'>(
  state: StoreState,
  key: Key,
  changes: Partial<StoreState[Key]>,
): StoreState => ({ ...state, [key]: { ...state[key], ...changes } });

const changeTimeToKill = (
  state: StoreState,
  timeToKillMovies: StoreState['home']['timeToKillMovies'],
): StoreState => ({ ...state, home: { ...state.home, timeToKillMovies } });

/** The Home tab, the news room and the article that is being read. */
export const homeAndArticleCases = {
  INITIATE_HOME_SCREEN_WIDGET_LIST: (state) => changeWidgets(state, { loading: true, data: [] }),
  FETCH_HOME_SCREEN_WIDGET_LIST_SUCCESS: (state, data: HomeWidgetEntry[]) =>
    changeWidgets(state, { loading: false, data }),
  FETCH_HOME_SCREEN_WIDGET_LIST_FAILURE: (state) => changeWidgets(state, { loading: false, data: [] }),

  INITIATE_FETCH_SECTION_DATA: (state, { section }: { section: string }) =>
    putSection(state, section, { loading: true, data: [], actualData: [] }),
  FETCH_SECTION_DATA_SUCCESS: (state, { section, data }: { section: string; data: unknown[] }) =>
    putSection(state, section, { ...state.home.widgets.sections[section], data, loading: false }),
  FETCH_SECTION_DATA_FAILURE: (state, section: string) =>
    putSection(state, section, { loading: false, data: [], actualData: [] }),

  INITIATE_FETCH_NEWS_FOR_HOME: ask('news'),
  FETCH_NEWS_FOR_HOME_SUCCESS: fill('news'),
  FETCH_NEWS_FOR_HOME_FAILURE: drop('news'),
  INITIATE_FETCH_QUIZ_FOR_HOME: ask('quiz'),
  FETCH_QUIZ_FOR_HOME_SUCCESS: fill('quiz'),
  FETCH_QUIZ_FOR_HOME_FAILURE: drop('quiz'),
  INITIATE_FETCH_PODCAST_FOR_HOME: ask('podcast'),
  FETCH_PODCAST_FOR_HOME_SUCCESS: fill('podcast'),
  FETCH_PODCAST_FOR_HOME_FAILURE: drop('podcast'),
  INITIATE_FETCH_INTERVIEWS_FOR_HOME: ask('interviews'),
  FETCH_INTERVIEWS_FOR_HOME_SUCCESS: fill('interviews'),
  FETCH_INTERVIEWS_FOR_HOME_FAILURE: drop('interviews'),
  INITIATE_FETCH_LISTICLES_NEWS_FOR_HOME: ask('listicles'),
  FETCH_LISTICLES_NEWS_FOR_HOME_SUCCESS: fill('listicles'),
  FETCH_LISTICLES_NEWS_FOR_HOME_FAILURE: drop('listicles'),
  // The old reviews stay on the screen until the new ones are there.
  FETCH_REVIEWS_NEWS_FOR_HOME_SUCCESS: fill('reviews'),
  FETCH_REVIEWS_NEWS_FOR_HOME_FAILURE: drop('reviews'),

  INITIATE_FETCH_TIME_TO_KILL_MOVIES: (state) => changeTimeToKill(state, { loading: true, data: [] }),
  FETCH_TIME_TO_KILL_MOVIES_SUCCESS: (state, { data }: { data: TitleRecord[] }) =>
    changeTimeToKill(state, {
      loading: false,
      data: processMovieData(newEntries(data), state.userProfile, state.watchlist),
    }),
  FETCH_TIME_TO_KILL_MOVIES_FAILURE: (state) => changeTimeToKill(state, { loading: false, data: [] }),

  INITIATE_NEWS_ROOM_CONTENTS: (state) => change(state, 'newsRoomContents', { loading: true, data: [] }),
  FETCH_NEWS_ROOM_CONTENTS_SUCCESS: (state, page: NewsPage) =>
    change(state, 'newsRoomContents', {
      loading: false,
      data: newEntries(present(page.news)),
      ...countersOf(page),
    }),
  FETCH_NEWS_ROOM_CONTENTS_FAILURE: (state) =>
    change(state, 'newsRoomContents', { loading: false, data: [] }),
  INITIATE_MORE_NEWS_ROOM_CONTENTS: (state) => change(state, 'newsRoomContents', { loadMore: true }),
  FETCH_MORE_NEWS_ROOM_CONTENTS_SUCCESS: (state, page: NewsPage) =>
    change(state, 'newsRoomContents', {
      loadMore: false,
      data: newEntries([...state.newsRoomContents.data, ...present(page.news)]),
      ...countersOf(page),
    }),
  FETCH_MORE_NEWS_ROOM_CONTENTS_FAILURE: (state) =>
    change(state, 'newsRoomContents', { loadMore: false, data: [] }),

  INITIATE_FETCH_NEWS_CONTENT_BY_ID: (state) => change(state, 'newsDetails', { loading: true, data: {} }),
  FETCH_NEWS_CONTENT_BY_ID_SUCCESS: (state, data: Article) =>
    change(state, 'newsDetails', { loading: false, data }),
  FETCH_NEWS_CONTENT_BY_ID_FAILURE: (state) => change(state, 'newsDetails', { loading: false, data: {} }),
  MOVIES_AND_SHOWS_FROM_LISTICLE: (state, { moviesAndShows }: { moviesAndShows: TitleRecord[] }) =>
    change(state, 'newsDetails', { moviesAndShows }),

  INITIATE_FETCH_CONTENT_REVIEW_BY_ID: (state) =>
    change(state, 'commonReviewDetails', { loading: true, data: {} }),
  FETCH_CONTENT_REVIEW_BY_ID_SUCCESS: (state, data: Article) =>
    change(state, 'commonReviewDetails', { loading: false, data }),
  FETCH_CONTENT_REVIEW_BY_ID_FAILURE: (state) =>
    change(state, 'commonReviewDetails', { loading: false, data: {} }),

  INITIATE_FETCH_CRITICS_REVIEW: (state) =>
    change(state, 'criticsReview', { loading: true, loadMore: false, data: [] }),
  FETCH_CRITICS_REVIEW_SUCCESS: (state, data: TitleReviewRecord[]) =>
    change(state, 'criticsReview', { loading: false, loadMore: false, data: [...data] }),
  FETCH_CRITICS_REVIEW_FAILURE: (state) =>
    change(state, 'criticsReview', { loading: false, loadMore: false }),

  INITIATE_FETCH_SUPPORT_PAGES: (state) => ({
    ...state,
    supportPages: { loading: true, data: state.supportPages?.data ?? {} },
  }),
  FETCH_SUPPORT_PAGES_SUCCESS: (state, data: Record<string, string>) => ({
    ...state,
    supportPages: { loading: false, data },
  }),
  // The addresses of the last answer still lead to help.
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
