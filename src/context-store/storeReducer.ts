import type { TitleRecord } from '@/constants/records';
import { isRecord } from '@/constants/shapes';
import { createReducer, type Cases } from '@/store/cases';
import { toCurrentShape, mergeSaved } from '@/store/savedRecords';
import { reactionCases, getTitlesIn, type TitleList } from '@/store/shared/reactions';
import { syncFlagCases } from '@/store/shared/syncFlags';
import { markTitles, processMovieData } from '@/store/shared/titleFlags';
import { noUserTitles } from '@/store/shared/initialUserProfile';
import type { ContextActionType } from './actions';
import { accountCases } from './cases/account';
import { feedCases } from './cases/feeds';
import { homeAndArticleCases } from './cases/homeAndArticles';
import { listAndPlanCases } from './cases/listsAndPlans';
import { preferenceCases, sharedChoiceCases } from './cases/preferences';
import { searchCases } from './cases/search';
import { titleAndPeopleCases } from './cases/titlesAndPeople';
import { initialStoreState } from './initialStoreState';
import type { StoreState } from './types';

const TITLE_LISTS: TitleList[] = [
  { list: 'forYou', at: 'recommendations.data' },
  { list: 'forYou', at: 'recommendations.filteredData' },
  { list: 'forYou', at: 'home.timeToKillMovies.data' },
  { list: 'service', at: 'recommendationsForShowsAndMovies.data' },
  { list: 'serviceFiltered', at: 'recommendationsForShowsAndMovies.filteredData' },
  { list: 'calendar', at: 'recommendationsForStreamingNow.data.filteredData' },
  { list: 'watchlist', at: 'watchlist.data' },
  { list: 'liked', at: 'userProfile.likedMoviesOrShows', unsorted: 'actualData' },
  { list: 'hidden', at: 'userProfile.hiddenMoviesOrShows' },
  { list: 'swipeDeck', at: 'onboardingMovies.data' },
  { list: 'person', at: 'actorDetail.movies.data' },
  { list: 'person', at: 'actorDetail.popular_for.data' },
  { list: 'similar', at: 'movieOrShowDetail.similarMovies.data' },
  { list: 'similar', at: 'movieOrShowDetail.similarShows.data' },
  { list: 'article', at: 'newsDetails.moviesAndShows' },
  { list: 'home', at: 'home.widgets.sections.*.data' },
  { list: 'page', at: 'pageTitles.*.data' },
];

function markUserTitles(state: StoreState): StoreState {
  const { userProfile, watchlist } = state;
  const { likedMoviesOrShows: liked, hiddenMoviesOrShows: hidden } = userProfile;
  markTitles(getTitlesIn(state, TITLE_LISTS), { watchlist: watchlist.data, liked, hidden });
  return state;
}

const userTitleCases = {
  /** One of the user's own lists has arrived, perhaps without titles that another device has removed. */
  MARK_TITLES: markUserTitles,
  CLEAR_USER_TITLES: (state) => {
    for (const title of getTitlesIn(state, TITLE_LISTS)) title.disliked = false;
    const { watchlist, recommendations } = initialStoreState;
    const { userFirstLikeOrDislikeClick } = state.recommendations;
    return markUserTitles({
      ...state,
      userProfile: { ...state.userProfile, ...noUserTitles },
      watchlist,
      // The hint belongs to the phone, not to the user.
      recommendations: { ...recommendations, userFirstLikeOrDislikeClick },
      streamingServices: {
        ...state.streamingServices,
        onBoardingType: undefined,
        providerFromRecommendation: undefined,
      },
    });
  },
} satisfies Cases<StoreState, ContextActionType>;

/** Titles that aren't in any list of the stores, while a page shows them. */
const pageTitleCases = {
  REGISTER_PAGE_TITLES: (state, { page, titles }: { page: string; titles: readonly TitleRecord[] }) => ({
    ...state,
    pageTitles: { ...state.pageTitles, [page]: { data: titles } },
  }),
  UNREGISTER_PAGE_TITLES: (state, { page }: { page: string }) => {
    const { [page]: _dropped, ...pageTitles } = state.pageTitles;
    return { ...state, pageTitles };
  },
} satisfies Cases<StoreState, ContextActionType>;

/** Reactions made after Home's rows were stored are only in the user's own lists. */
function markHomeTitles(state: StoreState): StoreState {
  const { widgets } = state.home;
  const sections = Object.entries(widgets.sections).map(([name, section]) => {
    const titles = ((section.data ?? []) as TitleRecord[])
      .filter(isRecord)
      .map(({ hidden: _hidden, addedToWatchList: _saved, ...title }) => title);
    return [name, { ...section, data: processMovieData(titles, state.userProfile, state.watchlist) }];
  });
  return {
    ...state,
    home: { ...state.home, widgets: { ...widgets, sections: Object.fromEntries(sections) } },
  };
}

const restoreCases = {
  /** What the device stored in the last run. The shared rules restore the preferences. */
  RETRIEVE_APP_STATE: (state, kept: Partial<StoreState>) => {
    const {
      languages,
      ottProviders,
      onboardCasts,
      onboardCrews,
      onboardGenres,
      onboardingMovies,
      ...others
    } = kept;
    const restored = toCurrentShape(initialStoreState, others);
    // On slow phones, the user may already have saved, liked or chosen something.
    const joined = (key: 'watchlist' | 'userProfile' | 'choiceNotes') => ({
      [key]: mergeSaved(initialStoreState[key], state[key], restored[key]),
    });
    const next = {
      ...state,
      ...toCurrentShape(state, others),
      ...joined('watchlist'),
      ...joined('userProfile'),
      ...joined('choiceNotes'),
    };
    // Titles that are already on screen came without their marks.
    return getTitlesIn(state, TITLE_LISTS).length > 0 ? markUserTitles(next) : next;
  },
  RETRIEVE_HOME: (state, kept: Pick<StoreState['home']['widgets'], 'data' | 'sections'>) =>
    markHomeTitles({ ...state, home: { ...state.home, widgets: { ...state.home.widgets, ...kept } } }),
  UPDATE_RETRIEVE_APP_STATE: (state, { isNonOnboarded, isAppStateRetrived }: StoreState['onboardUser']) => ({
    ...state,
    onboardUser: { ...state.onboardUser, isNonOnboarded, isAppStateRetrived },
  }),
} satisfies Cases<StoreState, ContextActionType>;

const tables = [
  userTitleCases,
  sharedChoiceCases,
  syncFlagCases,
  reactionCases<StoreState>([...TITLE_LISTS, { list: 'open', at: 'movieOrShowDetail.data' }]),
  pageTitleCases,
  feedCases,
  titleAndPeopleCases,
  searchCases,
  homeAndArticleCases,
  listAndPlanCases,
  preferenceCases,
  accountCases,
  restoreCases,
];
/** Every case of the context store, for its payload types. */
export type ContextCases = (typeof tables)[number];

// The shared cases only know part of this state. They copy the rest.
export const storeReducer = createReducer<StoreState>(...(tables as unknown as Cases<StoreState, string>[]));
