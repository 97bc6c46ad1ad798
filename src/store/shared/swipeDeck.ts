import type { TitleRecord } from '@/constants/records';
import { removeDuplicates } from '@/utils/title/titleIdentity';
import type { SharedCases } from '../cases';
import type { SharedActionType } from '../sharedActionNames';
import type { ListPage, PreferencesState, SwipeDeck } from '../types';
import { getNextAndLastPage, removeAt } from './lists';

const withDeckChanges = <State extends PreferencesState>(
  state: State,
  changes: Partial<SwipeDeck>,
): State => ({
  ...state,
  onboardingMovies: { ...state.onboardingMovies, ...changes },
});

export type RatedList = 'likedMoviesOrShows' | 'dislikedMoviesOrShows';

/** Moves the title from the unrated titles to the rated ones. A later rating replaces an earlier one. */
const rate =
  (list: RatedList, oppositeList: RatedList) =>
  <State extends PreferencesState>(state: State, title?: TitleRecord): State => {
    if (!title) return state;
    const { shallowData, [list]: rated, [oppositeList]: oppositeRated } = state.onboardingMovies;
    const getId = (entry?: TitleRecord) => entry?.id || entry?._id;
    // Titles without a `movie_id` stay among the unrated ones. Servers send it as a number or a string.
    const getMovieId = (entry?: TitleRecord) => (entry?.movie_id ? String(entry.movie_id) : undefined);
    const index = shallowData.findIndex(
      (entry) => getMovieId(entry) && getMovieId(entry) === getMovieId(title),
    );
    const isSameTitle = (entry: TitleRecord) => !!getId(entry) && getId(entry) === getId(title);
    return withDeckChanges(state, {
      shallowData: removeAt(shallowData, index),
      [list]: rated.some(isSameTitle) ? rated : [...rated, title],
      [oppositeList]: oppositeRated.filter((entry) => !isSameTitle(entry)),
    });
  };

/** The titles that users swipe to show their taste, in onboarding or later. */
export const swipeDeckCases = {
  INITIATE_FETCH_ONBOARDING_MOVIES: (state) =>
    withDeckChanges(state, { data: [], loading: true, nextPage: 0, lastPage: 0, loadMore: false }),
  FETCH_ONBOARDING_MOVIES_SUCCESS: (state, page: ListPage<TitleRecord>) =>
    withDeckChanges(state, {
      data: page.data ?? [],
      shallowData: page.data ?? [],
      loading: false,
      ...getNextAndLastPage(page.response),
    }),
  FETCH_ONBOARDING_MOVIES_FAILURE: (state) =>
    withDeckChanges(state, { data: [], shallowData: [], loading: false, nextPage: 0, lastPage: 0 }),
  FETCH_MORE_ONBOARDING_MOVIES_SUCCESS: (state, page: ListPage<TitleRecord>) =>
    withDeckChanges(state, {
      data: removeDuplicates([...state.onboardingMovies.data, ...(page.data ?? [])]),
      shallowData: removeDuplicates([...state.onboardingMovies.shallowData, ...(page.data ?? [])]),
      ...getNextAndLastPage(page.response),
    }),
  // Keeps the titles that the user is rating.
  FETCH_MORE_ONBOARDING_MOVIES_FAILURE: (state) => withDeckChanges(state, { loadMore: false }),
  /** Continues with the titles that are still unrated. */
  SETTINGS_ONBOARDING_MOVIES: (state) => withDeckChanges(state, { data: state.onboardingMovies.shallowData }),
  ONBOARDING_LIKE: rate('likedMoviesOrShows', 'dislikedMoviesOrShows'),
  /** Clears the ratings, which would otherwise be saved with the next user's preferences. */
  CLEAR_USER_TITLES: (state) => withDeckChanges(state, { likedMoviesOrShows: [], dislikedMoviesOrShows: [] }),
  ONBOARDING_DISLIKE: rate('dislikedMoviesOrShows', 'likedMoviesOrShows'),
} satisfies SharedCases<PreferencesState, SharedActionType>;
