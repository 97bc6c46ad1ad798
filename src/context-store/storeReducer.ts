import type { TitleRecord } from '@/constants/records';
import { isRecord } from '@/constants/shapes';
import { createReducer, type Cases } from '@/store/cases';
import { toCurrentShape, mergeSaved } from '@/store/savedRecords';
import { createTitleActionCases, getTitlesIn, type TitleLocation } from '@/store/shared/titleActions';
import { syncFlagCases } from '@/store/shared/syncFlags';
import { setTitleFlagsInPlace, processMovieData } from '@/store/shared/titleFlags';
import { noUserTitles } from '@/store/shared/initialUserProfile';
import type { ContextActionType } from './actions';
import { accountCases } from './cases/account';
import { feedCases } from './cases/feeds';
import { homeAndArticleCases } from './cases/homeAndArticles';
import { listAndPlanCases } from './cases/listsAndPlans';
import { contextOnlyPreferenceCases, contextPreferenceAndFilterCases } from './cases/preferences';
import { searchCases } from './cases/search';
import { titleAndPersonCases } from './cases/titlesAndPeople';
import { initialStoreState } from './initialStoreState';
import type { StoreState } from './types';

const TITLE_LOCATIONS: TitleLocation[] = [
  { kind: 'forYou', path: 'recommendations.data' },
  { kind: 'forYou', path: 'recommendations.filteredData' },
  { kind: 'forYou', path: 'home.timeToKillMovies.data' },
  { kind: 'service', path: 'recommendationsForShowsAndMovies.data' },
  { kind: 'serviceFiltered', path: 'recommendationsForShowsAndMovies.filteredData' },
  { kind: 'calendar', path: 'recommendationsForStreamingNow.data.filteredData' },
  { kind: 'watchlist', path: 'watchlist.data' },
  { kind: 'liked', path: 'userProfile.likedMoviesOrShows', unsortedKey: 'actualData' },
  { kind: 'hidden', path: 'userProfile.hiddenMoviesOrShows' },
  { kind: 'swipeDeck', path: 'onboardingMovies.data' },
  { kind: 'person', path: 'actorDetail.movies.data' },
  { kind: 'person', path: 'actorDetail.popular_for.data' },
  { kind: 'similar', path: 'movieOrShowDetail.similarMovies.data' },
  { kind: 'similar', path: 'movieOrShowDetail.similarShows.data' },
  { kind: 'article', path: 'newsDetails.moviesAndShows' },
  { kind: 'home', path: 'home.widgets.sections.*.data' },
  { kind: 'page', path: 'pageTitles.*.data' },
];

function setFlagsFromUserLists(state: StoreState): StoreState {
  const { userProfile, watchlist } = state;
  const { likedMoviesOrShows: liked, hiddenMoviesOrShows: hidden } = userProfile;
  setTitleFlagsInPlace(getTitlesIn(state, TITLE_LOCATIONS), { watchlist: watchlist.data, liked, hidden });
  return state;
}

const userTitleCases = {
  /** Updates the flags after one of the user's lists has loaded: another device may have added or removed titles. */
  MARK_TITLES: setFlagsFromUserLists,
  CLEAR_USER_TITLES: (state) => {
    // `setFlagsFromUserLists` doesn't clear dislikes, because there is no list of them.
    for (const title of getTitlesIn(state, TITLE_LOCATIONS)) title.disliked = false;
    const { watchlist, recommendations } = initialStoreState;
    const { userFirstLikeOrDislikeClick } = state.recommendations;
    return setFlagsFromUserLists({
      ...state,
      userProfile: { ...state.userProfile, ...noUserTitles },
      watchlist,
      // The prompt after the first like or dislike appears once per phone, not once per user.
      recommendations: { ...recommendations, userFirstLikeOrDislikeClick },
      streamingServices: {
        ...state.streamingServices,
        onBoardingType: undefined,
        providerFromRecommendation: undefined,
      },
    });
  },
} satisfies Cases<StoreState, ContextActionType>;

/**
 * Pages register the titles that they load themselves, because title actions only update titles that are in a store.
 */
const pageTitleCases = {
  REGISTER_PAGE_TITLES: (state, { page, titles }: { page: string; titles: readonly TitleRecord[] }) => ({
    ...state,
    pageTitles: { ...state.pageTitles, [page]: { data: titles } },
  }),
  UNREGISTER_PAGE_TITLES: (state, { page }: { page: string }) => {
    const { [page]: _removed, ...pageTitles } = state.pageTitles;
    return { ...state, pageTitles };
  },
} satisfies Cases<StoreState, ContextActionType>;

/** Title actions don't update the saved rows of Home, so their flags come from the user's lists. */
function setHomeFlagsFromUserLists(state: StoreState): StoreState {
  const { widgets } = state.home;
  const sections = Object.entries(widgets.sections).map(([name, section]) => {
    const titles = ((section.data ?? []) as TitleRecord[])
      .filter(isRecord)
      .map(({ hidden: _hidden, addedToWatchList: _addedToWatchList, ...title }) => title);
    return [name, { ...section, data: processMovieData(titles, state.userProfile, state.watchlist) }];
  });
  return {
    ...state,
    home: { ...state.home, widgets: { ...widgets, sections: Object.fromEntries(sections) } },
  };
}

const restoreCases = {
  /** Restores the last run's state, except the preferences, which `contextPreferenceAndFilterCases` restore. */
  RETRIEVE_APP_STATE: (state, savedState: Partial<StoreState>) => {
    const {
      languages,
      ottProviders,
      onboardCasts,
      onboardCrews,
      onboardGenres,
      onboardingMovies,
      ...otherRecords
    } = savedState;
    const savedOrInitial = toCurrentShape(initialStoreState, otherRecords);
    // On slow phones, the user may change these records before the saved ones have been read, so both are merged.
    const mergeWithCurrent = (key: 'watchlist' | 'userProfile' | 'choiceNotes') => ({
      [key]: mergeSaved(initialStoreState[key], state[key], savedOrInitial[key]),
    });
    const nextState = {
      ...state,
      ...toCurrentShape(state, otherRecords),
      ...mergeWithCurrent('watchlist'),
      ...mergeWithCurrent('userProfile'),
      ...mergeWithCurrent('choiceNotes'),
    };
    // Titles that loaded before the user's lists were restored have no flags yet.
    return getTitlesIn(state, TITLE_LOCATIONS).length > 0 ? setFlagsFromUserLists(nextState) : nextState;
  },
  RETRIEVE_HOME: (state, savedWidgets: Pick<StoreState['home']['widgets'], 'data' | 'sections'>) =>
    setHomeFlagsFromUserLists({
      ...state,
      home: { ...state.home, widgets: { ...state.home.widgets, ...savedWidgets } },
    }),
  UPDATE_RETRIEVE_APP_STATE: (state, { isNonOnboarded, isAppStateRetrived }: StoreState['onboardUser']) => ({
    ...state,
    onboardUser: { ...state.onboardUser, isNonOnboarded, isAppStateRetrived },
  }),
} satisfies Cases<StoreState, ContextActionType>;

const caseTables = [
  userTitleCases,
  contextPreferenceAndFilterCases,
  syncFlagCases,
  createTitleActionCases<StoreState>([...TITLE_LOCATIONS, { kind: 'open', path: 'movieOrShowDetail.data' }]),
  pageTitleCases,
  feedCases,
  titleAndPersonCases,
  searchCases,
  homeAndArticleCases,
  listAndPlanCases,
  contextOnlyPreferenceCases,
  accountCases,
  restoreCases,
];
export type ContextCases = (typeof caseTables)[number];

// The shared cases are typed for a part of this state, and leave the rest unchanged.
export const storeReducer = createReducer<StoreState>(
  ...(caseTables as unknown as Cases<StoreState, string>[]),
);
