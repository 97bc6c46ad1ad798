import type { Cases } from '../cases';
import type { SharedText } from '../sharedActionNames';
import type { SyncFlags } from '../types';

export type SyncState = { sync: SyncFlags };

export const syncAtStart: SyncFlags = {
  homeSyncRequired: false,
  searchSyncRequired: true,
};

const raiseAll = ({ sync, ...state }: SyncState): SyncState => ({
  ...state,
  sync: { ...sync, homeSyncRequired: true, searchSyncRequired: true },
});

const set =
  (flag: keyof SyncFlags) =>
  (state: SyncState, isRequired: boolean): SyncState => ({
    ...state,
    sync: { ...state.sync, [flag]: isRequired },
  });

/** Which tabs show something that is out of date. For You sees that for itself. */
export const syncFlagCases = {
  ON_SUCCESS_LOGIN: raiseAll,
  SYNC_USER_PREFERENCES: raiseAll,
  UPDATE_SELECTED_LANGUAGES: raiseAll,
  UPDATE_HOME_SYNC_STATUS: set('homeSyncRequired'),
  UPDATE_SEARCH_SYNC_STATUS: set('searchSyncRequired'),
} satisfies Cases<SyncState, SharedText>;
