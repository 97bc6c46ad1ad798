import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import type { Action, PayloadArgs } from '@/store/cases';
import { deviceKeeper } from '@/store/keepOnDevice';
import type { ContextText } from './actions';
import { initialStoreState } from './initialStoreState';
import { storeReducer, type ContextCases } from './storeReducer';
import type { StoreState } from './types';

const keepOwnTitlesAndPreferences = deviceKeeper<StoreState>(
  {
    ADD_TO_WATCHLIST: ['watchlist'],
    REMOVE_FROM_WATCHLIST: ['watchlist'],
    LIKE_MOVIE: ['userProfile'],
    REMOVE_LIKE: ['userProfile'],
    DISLIKE_MOVIE: ['watchlist', 'userProfile'],
    HIDE_MOVIE: ['userProfile'],
    UNHIDE_MOVIE: ['userProfile'],
    SYNC_USER_PREFERENCES: [
      'languages',
      'onboardingMovies',
      'onboardGenres',
      'onboardCasts',
      'onboardCrews',
      'ottProviders',
    ],
  },
  (state, key) => state[key as keyof StoreState],
);

/**
 * The store of what the app shows: feeds, lists, articles and settings. Titles are marked in place, so nothing may
 * freeze its state or copy it deeply.
 */
export const contextStore = createStore(
  (state: StoreState = initialStoreState, action: Action) => storeReducer(state, action),
  applyMiddleware(keepOwnTitlesAndPreferences),
);

/** Sends an event to the context store. */
export function actionDispatch<Type extends ContextText>(
  type: Type,
  ...[payload]: PayloadArgs<ContextCases, Type>
): void {
  contextStore.dispatch({ type, payload });
}
