import * as Updates from 'expo-in-app-updates';
import type * as Browser from './appUpdate';
import { orElse } from './quietly';

// The store compares the versions itself.
export const isDue: typeof Browser.isDue = () =>
  orElse(async () => {
    const { updateAvailable, updateInProgress, flexibleAllowed } = await Updates.checkForUpdate();
    // The store does not start one that it is loading already.
    return updateAvailable && !updateInProgress && flexibleAllowed !== false;
  }, false);

export const startFlexible: typeof Browser.startFlexible = async () => {
  await orElse(() => Updates.startUpdate(false), false);
};
