import { initialSyncFlags, syncFlagCases, type SyncState } from '../shared/syncFlags';
import { slice } from '../slice';

/** The copy that the tabs read. */
export const syncReducer = slice({ sync: initialSyncFlags } as SyncState, syncFlagCases);
