import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import createSagaMiddleware from 'redux-saga';
import type { Action } from './cases';
import { deviceKeeper } from './keepOnDevice';
import { persistStore, withRestoredSlices } from './persistence';
import { requestWorkers } from './requests/requestWorkers';
import { rootReducers, type RootState } from './rootReducers';

// Both stores take these records over at the next start.
const keepSearchesAndVideoSettings = deviceKeeper<RootState>(
  {
    ADD_TO_RECENT_HISTORY: ['searchResults'],
    CLEAR_RECENT_HISTORY: ['searchResults'],
    UPDATE_VIDEO_SETTINGS: ['videoNotifications'],
  },
  (state, key) => ({ ...state.searchResults, ...state.videoReducer })[key as 'searchResults'],
);

const workerRunner = createSagaMiddleware();

/**
 * The store of the signed-in person and of what the pages share. Titles are marked in place, so nothing may freeze
 * its state or copy it deeply.
 */
export const store = createStore(
  withRestoredSlices(rootReducers as (state: RootState | undefined, action: Action) => RootState),
  applyMiddleware(keepSearchesAndVideoSettings, workerRunner),
);
workerRunner.run(requestWorkers);

export const persistor = persistStore(store);
