import * as Updates from 'expo-in-app-updates';
import { withFallback } from './sdkErrors';

export const downloadUpdate = (): Promise<void> =>
  withFallback(async () => {
    const { updateAvailable, updateInProgress, flexibleAllowed } = await Updates.checkForUpdate();
    // The store doesn't start an update that is already loading.
    const canStart = updateAvailable && !updateInProgress && flexibleAllowed !== false;
    // With `true`, the update would block the app.
    if (canStart) await Updates.startUpdate(false);
  }, undefined);
