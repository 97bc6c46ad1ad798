import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import type { GlobalActionType } from './actionTypes';
import type { Action, PayloadArgs } from './cases';
import { createSaveMiddleware } from './scheduleSave';
import { persistStore, withRestoredSlices } from './persistence';
import { requestMiddleware } from './requests/requestMiddleware';
import { rootReducers, type GlobalCases, type RootState } from './rootReducers';

// Searches and video settings are restored only after pages have rendered. They keep their own storage keys, because
// phones already have data under them. New settings belong in the list in `persistence.ts`.
const saveSearchesAndVideoSettings = createSaveMiddleware<RootState>(
  {
    ADD_TO_RECENT_HISTORY: ['searchResults'],
    CLEAR_RECENT_HISTORY: ['searchResults'],
    CLEAR_USER_TITLES: ['searchResults'],
    UPDATE_VIDEO_SETTINGS: ['videoNotifications'],
  },
  ({ searchResults, videoReducer }, key) =>
    key === 'searchResults' ? searchResults.searchResults : videoReducer.videoNotifications,
);

/**
 * Holds the user, their choices, their searches and the open title. Title actions mutate the title records, so never
 * freeze or deep-copy the state.
 */
export const store = createStore(
  withRestoredSlices(rootReducers as (state: RootState | undefined, action: Action) => RootState),
  applyMiddleware(saveSearchesAndVideoSettings, requestMiddleware),
);

export function dispatchGlobal<Type extends GlobalActionType>(
  type: Type,
  ...[payload]: PayloadArgs<GlobalCases, Type>
): void {
  store.dispatch({ type, payload });
}

export const persistor = persistStore(store);
