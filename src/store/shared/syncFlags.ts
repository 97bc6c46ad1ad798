import type { Cases } from '../cases';
import type { SharedActionType } from '../sharedActionNames';
import type { SyncFlags } from '../types';

export type SyncState = { sync: SyncFlags };

export const initialSyncFlags: SyncFlags = {
  homeSyncRequired: false,
  foryouSyncRequired: true,
  searchSyncRequired: true,
};

const raiseAll = ({ sync, ...state }: SyncState): SyncState => ({
  ...state,
  sync: { ...sync, homeSyncRequired: true, foryouSyncRequired: true, searchSyncRequired: true },
});

const setFlag =
  (flag: keyof SyncFlags) =>
  (state: SyncState, isRequired: boolean): SyncState => ({
    ...state,
    sync: { ...state.sync, [flag]: isRequired },
  });

const raiseForYou = (state: SyncState) => setFlag('foryouSyncRequired')(state, true);

/** Which tabs show outdated content. For You also detects this itself. */
export const syncFlagCases = {
  ON_SUCCESS_LOGIN: raiseAll,
  SYNC_USER_PREFERENCES: raiseAll,
  UPDATE_SELECTED_LANGUAGES: raiseAll,
  UPDATE_SELECTED_PROVIDERS: raiseForYou,
  UPDATE_SELECTED_GENRES: raiseForYou,
  UPDATE_SELECTED_CASTS: raiseForYou,
  UPDATE_SELECTED_CREWS: raiseForYou,
  UPDATE_HOME_SYNC_STATUS: setFlag('homeSyncRequired'),
  UPDATE_FORYOU_SYNC_STATUS: setFlag('foryouSyncRequired'),
  UPDATE_SEARCH_SYNC_STATUS: setFlag('searchSyncRequired'),
} satisfies Cases<SyncState, SharedActionType>;
