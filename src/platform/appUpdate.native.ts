import * as Updates from 'expo-in-app-updates';
import { withFallback } from './sdkErrors';

export const offerUpdate = (): Promise<void> =>
  withFallback(async () => {
    const { updateAvailable, updateInProgress, flexibleAllowed } = await Updates.checkForUpdate();
    // An update that is already in progress can't be started again.
    const canStart = updateAvailable && !updateInProgress && flexibleAllowed !== false;
    // With `true`, the update would block the app.
    if (canStart) await Updates.startUpdate(false);
  }, undefined);
