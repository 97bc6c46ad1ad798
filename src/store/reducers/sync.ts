import { initialSyncFlags, syncFlagCases, type SyncState } from '../shared/syncFlags';
import { createSlice } from '../createSlice';

/** The copy that the tabs read. */
export const syncReducer = createSlice({ sync: initialSyncFlags } as SyncState, syncFlagCases);
