import * as Updates from 'expo-in-app-updates';
import { withFallback } from './sdkErrors';

export const downloadUpdate = (): Promise<void> =>
  withFallback(async () => {
    const { updateAvailable, updateInProgress, flexibleAllowed } = await Updates.checkForUpdate();
    // The store doesn't start an update that is already loading.
    if (updateAvailable && !updateInProgress && flexibleAllowed !== false) await Updates.startUpdate(false);
  }, undefined);
