import * as Updates from 'expo-in-app-updates';
import type * as Browser from './appUpdate';

// The store compares the versions itself.
export const isDue: typeof Browser.isDue = () =>
  Updates.checkForUpdate().then(
    ({ updateAvailable, flexibleAllowed }) => updateAvailable && flexibleAllowed !== false,
    () => false,
  );

export const startFlexible: typeof Browser.startFlexible = async () => {
  await Updates.startUpdate(false).catch(() => undefined);
};
