import * as Updates from 'expo-in-app-updates';
import { orElse } from './quietly';

export const loadUpdate = (): Promise<void> =>
  orElse(async () => {
    const { updateAvailable, updateInProgress, flexibleAllowed } = await Updates.checkForUpdate();
    // The store doesn't start an update that is already loading.
    if (updateAvailable && !updateInProgress && flexibleAllowed !== false) await Updates.startUpdate(false);
  }, undefined);
