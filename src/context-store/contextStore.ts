import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import type { Action, PayloadArgs } from '@/store/cases';
import { createSaveMiddleware } from '@/store/scheduleSave';
import { toSavedDeck, toSavedProfile, toSavedTitles } from '@/store/savedTitles';
import type { ContextActionType } from './actions';
import { initialStoreState } from './initialStoreState';
import { storeReducer, type ContextCases } from './storeReducer';
import type { StoreState } from './types';

// Any reaction may change the flags of titles in both lists.
const USER_TITLES = ['watchlist', 'userProfile'];

const saveUserTitlesAndPreferences = createSaveMiddleware<StoreState>(
  {
    ADD_TO_WATCHLIST: USER_TITLES,
    REMOVE_FROM_WATCHLIST: USER_TITLES,
    LIKE_MOVIE: USER_TITLES,
    REMOVE_LIKE: USER_TITLES,
    DISLIKE_MOVIE: USER_TITLES,
    REMOVE_DISLIKE_MOVIE: USER_TITLES,
    HIDE_MOVIE: USER_TITLES,
    UNHIDE_MOVIE: USER_TITLES,
    CLEAR_USER_TITLES: [...USER_TITLES, 'onboardingMovies'],
    // Other devices may have changed the lists. Without this, the next launch would restore the old ones.
    FETCH_WATCHLIST_SUCCESS: ['watchlist'],
    FETCH_USER_LIKES_SUCCESS: ['userProfile'],
    FETCH_USER_HIDDENS_SUCCESS: ['userProfile'],
    UPDATE_CHOICE_NOTES: ['choiceNotes'],
    SYNC_USER_PREFERENCES: [
      'languages',
      'onboardingMovies',
      'onboardGenres',
      'onboardCasts',
      'onboardCrews',
      'ottProviders',
    ],
  },
  ({ watchlist, userProfile, ...preferences }, key) => {
    if (key === 'watchlist') return { data: toSavedTitles(watchlist.data) };
    if (key === 'userProfile') return toSavedProfile(userProfile);
    if (key === 'onboardingMovies') return toSavedDeck(preferences.onboardingMovies);
    // Other devices may change the choices, so the next launch must fetch them again.
    if (key === 'choiceNotes') return { ...preferences.choiceNotes, readAt: 0 };
    return preferences[key as keyof typeof preferences];
  },
);

/**
 * Holds what the app shows: feeds, lists, articles and settings. Reactions mark titles in place, so never freeze
 * or deep-copy the state.
 */
export const contextStore = createStore(
  (state: StoreState = initialStoreState, action: Action) => storeReducer(state, action),
  applyMiddleware(saveUserTitlesAndPreferences),
);

/** Dispatches an action to the context store. */
export function actionDispatch<Type extends ContextActionType>(
  type: Type,
  ...[payload]: PayloadArgs<ContextCases, Type>
): void {
  contextStore.dispatch({ type, payload });
}
