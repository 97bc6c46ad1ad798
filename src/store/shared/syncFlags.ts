import type { Cases } from '../cases';
import type { SharedText } from '../sharedActionNames';
import type { SyncFlags } from '../types';

export type SyncState = { sync: SyncFlags };

export const syncAtStart: SyncFlags = {
  homeSyncRequired: false,
  foryouSyncRequired: true,
  searchSyncRequired: true,
};

const raise =
  (...flags: (keyof SyncFlags)[]) =>
  (state: SyncState): SyncState => ({
    ...state,
    sync: { ...state.sync, ...Object.fromEntries(flags.map((flag) => [flag, true])) },
  });
const raiseAll = raise('homeSyncRequired', 'foryouSyncRequired', 'searchSyncRequired');

const set =
  (flag: keyof SyncFlags) =>
  (state: SyncState, isRequired: boolean): SyncState => ({
    ...state,
    sync: { ...state.sync, [flag]: isRequired },
  });

/** Which tabs show something that is out of date. */
export const syncFlagCases = {
  ON_SUCCESS_LOGIN: raiseAll,
  SYNC_USER_PREFERENCES: raiseAll,
  UPDATE_SELECTED_LANGUAGES: raiseAll,
  UPDATE_SELECTED_GENRES: raise('foryouSyncRequired'),
  UPDATE_SELECTED_CASTS: raise('foryouSyncRequired'),
  UPDATE_SELECTED_CREWS: raise('foryouSyncRequired'),
  UPDATE_SELECTED_PROVIDERS: raise('foryouSyncRequired'),
  UPDATE_HOME_SYNC_STATUS: set('homeSyncRequired'),
  UPDATE_FORYOU_SYNC_STATUS: set('foryouSyncRequired'),
  UPDATE_SEARCH_SYNC_STATUS: set('searchSyncRequired'),
} satisfies Cases<SyncState, SharedText>;
