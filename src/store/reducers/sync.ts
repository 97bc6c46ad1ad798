import { syncAtStart, syncFlagCases, type SyncState } from '../shared/syncFlags';
import { slice } from '../slice';

/** The copy that the tabs read. */
export const syncReducer = slice({ sync: syncAtStart } as SyncState, syncFlagCases);
