import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import type { Action, PayloadArgs } from '@/store/cases';
import { createSaveMiddleware } from '@/store/scheduleSave';
import { toSavedDeck, toSavedProfile, toSavedTitles } from '@/store/savedTitles';
import type { ContextActionType } from './actions';
import { initialStoreState } from './initialStoreState';
import { storeReducer, type ContextCases } from './storeReducer';
import type { StoreState } from './types';

// Any title action may change the flags of titles in both records, so each action saves both.
const USER_TITLE_KEYS = ['watchlist', 'userProfile'];

const saveUserTitlesAndPreferences = createSaveMiddleware<StoreState>(
  {
    ADD_TO_WATCHLIST: USER_TITLE_KEYS,
    REMOVE_FROM_WATCHLIST: USER_TITLE_KEYS,
    LIKE_MOVIE: USER_TITLE_KEYS,
    REMOVE_LIKE: USER_TITLE_KEYS,
    DISLIKE_MOVIE: USER_TITLE_KEYS,
    REMOVE_DISLIKE_MOVIE: USER_TITLE_KEYS,
    HIDE_MOVIE: USER_TITLE_KEYS,
    UNHIDE_MOVIE: USER_TITLE_KEYS,
    CLEAR_USER_TITLES: [...USER_TITLE_KEYS, 'onboardingMovies'],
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
  ({ watchlist, userProfile, ...otherRecords }, key) => {
    if (key === 'watchlist') return { data: toSavedTitles(watchlist.data) };
    if (key === 'userProfile') return toSavedProfile(userProfile);
    if (key === 'onboardingMovies') return toSavedDeck(otherRecords.onboardingMovies);
    // Other devices may change the choices, so the next launch must fetch them again.
    if (key === 'choiceNotes') return { ...otherRecords.choiceNotes, readAt: 0 };
    return otherRecords[key as keyof typeof otherRecords];
  },
);

/**
 * Holds the feeds and lists on the screens, and some older data that is in the global store, too. Title actions change
 * the flags of titles in place, so never freeze or deep-copy the state.
 */
export const contextStore = createStore(
  (state: StoreState = initialStoreState, action: Action) => storeReducer(state, action),
  applyMiddleware(saveUserTitlesAndPreferences),
);

export function actionDispatch<Type extends ContextActionType>(
  type: Type,
  ...[payload]: PayloadArgs<ContextCases, Type>
): void {
  contextStore.dispatch({ type, payload });
}
