import { initialSyncFlags, syncFlagCases, type SyncState } from '../shared/syncFlags';
import { createSlice } from '../createSlice';

/** The global store's copy of the flags, which Home reads. */
export const syncReducer = createSlice({ sync: initialSyncFlags } as SyncState, syncFlagCases);
