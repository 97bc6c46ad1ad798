import { initialSyncFlags, syncFlagCases, type SyncState } from '../shared/syncFlags';
import { createSlice } from '../createSlice';

/** The global store's copy of the flags that mark tabs as outdated. Home reads this copy. */
export const syncReducer = createSlice({ sync: initialSyncFlags } as SyncState, syncFlagCases);
