import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import type { Action, PayloadArgs } from '@/store/cases';
import { deviceKeeper } from '@/store/keepOnDevice';
import { keptDeck, keptOwnTitles, keptTitles } from '@/store/keptTitles';
import type { ContextText } from './actions';
import { initialStoreState } from './initialStoreState';
import { storeReducer, type ContextCases } from './storeReducer';
import type { StoreState } from './types';

// Any reaction may mark titles in both lists.
const OWN_TITLES = ['watchlist', 'userProfile'];

const keepOwnTitlesAndPreferences = deviceKeeper<StoreState>(
  {
    ADD_TO_WATCHLIST: OWN_TITLES,
    REMOVE_FROM_WATCHLIST: OWN_TITLES,
    LIKE_MOVIE: OWN_TITLES,
    REMOVE_LIKE: OWN_TITLES,
    DISLIKE_MOVIE: OWN_TITLES,
    REMOVE_DISLIKE_MOVIE: OWN_TITLES,
    HIDE_MOVIE: OWN_TITLES,
    UNHIDE_MOVIE: OWN_TITLES,
    FORGET_OWN_TITLES: [...OWN_TITLES, 'onboardingMovies'],
    // Other devices may have changed the lists. Without this, the next start would restore the old ones.
    FETCH_WATCHLIST_SUCCESS: ['watchlist'],
    FETCH_USER_LIKES_SUCCESS: ['userProfile'],
    FETCH_USER_HIDDENS_SUCCESS: ['userProfile'],
    NOTE_CHOICES: ['choiceNotes'],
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
    if (key === 'watchlist') return { data: keptTitles(watchlist.data) };
    if (key === 'userProfile') return keptOwnTitles(userProfile);
    if (key === 'onboardingMovies') return keptDeck(preferences.onboardingMovies);
    // Choices may change on other devices before the next start.
    if (key === 'choiceNotes') return { ...preferences.choiceNotes, readAt: 0 };
    return preferences[key as keyof typeof preferences];
  },
);

/**
 * Holds what the app shows: feeds, lists, articles and settings. Titles are marked in place, so never freeze or
 * deep-copy the state.
 */
export const contextStore = createStore(
  (state: StoreState = initialStoreState, action: Action) => storeReducer(state, action),
  applyMiddleware(keepOwnTitlesAndPreferences),
);

/** Dispatches an event to the context store. */
export function actionDispatch<Type extends ContextText>(
  type: Type,
  ...[payload]: PayloadArgs<ContextCases, Type>
): void {
  contextStore.dispatch({ type, payload });
}
