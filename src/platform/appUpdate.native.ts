import * as Updates from 'expo-in-app-updates';
import { orElse } from './quietly';

export const loadUpdate = (): Promise<void> =>
  orElse(async () => {
    const { updateAvailable, updateInProgress, flexibleAllowed } = await Updates.checkForUpdate();
    // The store does not start one that it is loading already.
    if (updateAvailable && !updateInProgress && flexibleAllowed !== false) await Updates.startUpdate(false);
  }, undefined);
