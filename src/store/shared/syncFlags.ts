import type { Cases } from '../cases';
import type { SharedActionType } from '../sharedActionNames';
import type { SyncFlags } from '../types';

export type SyncState = { sync: SyncFlags };

export const initialSyncFlags: SyncFlags = {
  homeSyncRequired: false,
  foryouSyncRequired: true,
  searchSyncRequired: true,
};

const markAllOutdated = ({ sync, ...state }: SyncState): SyncState => ({
  ...state,
  sync: { ...sync, homeSyncRequired: true, foryouSyncRequired: true, searchSyncRequired: true },
});

const setFlag =
  (flag: keyof SyncFlags) =>
  (state: SyncState, isRequired: boolean): SyncState => ({
    ...state,
    sync: { ...state.sync, [flag]: isRequired },
  });

const markForYouOutdated = (state: SyncState) => setFlag('foryouSyncRequired')(state, true);

/** Marks tabs whose content is outdated. Only Home reads its flag. For You detects outdated content itself. */
export const syncFlagCases = {
  ON_SUCCESS_LOGIN: markAllOutdated,
  SYNC_USER_PREFERENCES: markAllOutdated,
  UPDATE_SELECTED_LANGUAGES: markAllOutdated,
  UPDATE_SELECTED_PROVIDERS: markForYouOutdated,
  UPDATE_SELECTED_GENRES: markForYouOutdated,
  UPDATE_SELECTED_CASTS: markForYouOutdated,
  UPDATE_SELECTED_CREWS: markForYouOutdated,
  UPDATE_HOME_SYNC_STATUS: setFlag('homeSyncRequired'),
  UPDATE_FORYOU_SYNC_STATUS: setFlag('foryouSyncRequired'),
  UPDATE_SEARCH_SYNC_STATUS: setFlag('searchSyncRequired'),
} satisfies Cases<SyncState, SharedActionType>;
