import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import type { GlobalText } from './actionTypes';
import type { Action, PayloadArgs } from './cases';
import { deviceKeeper } from './keepOnDevice';
import { persistStore, withRestoredSlices } from './persistence';
import { requestWorkers } from './requests/requestWorkers';
import { rootReducers, type GlobalCases, type RootState } from './rootReducers';

// These records come back when pages are drawn already, and today's phones have them. A new setting goes into the list of
// `persistence.ts`.
const keepSearchesAndVideoSettings = deviceKeeper<RootState>(
  {
    ADD_TO_RECENT_HISTORY: ['searchResults'],
    CLEAR_RECENT_HISTORY: ['searchResults'],
    FORGET_OWN_TITLES: ['searchResults'],
    UPDATE_VIDEO_SETTINGS: ['videoNotifications'],
  },
  ({ searchResults, videoReducer }, key) =>
    key === 'searchResults' ? searchResults.searchResults : videoReducer.videoNotifications,
);

/**
 * The store of the signed-in person and of what the pages share. Titles are marked in place, so nothing may freeze
 * its state or copy it deeply.
 */
export const store = createStore(
  withRestoredSlices(rootReducers as (state: RootState | undefined, action: Action) => RootState),
  applyMiddleware(keepSearchesAndVideoSettings, requestWorkers),
);

/** Sends an event to the global store. */
export function dispatchGlobal<Type extends GlobalText>(
  type: Type,
  ...[payload]: PayloadArgs<GlobalCases, Type>
): void {
  store.dispatch({ type, payload });
}

export const persistor = persistStore(store);
