import * as SplashScreen from 'expo-splash-screen';
import type { launchScreen as browserVersion } from './launchScreen';
import { ignoreErrors } from './sdkErrors';

export const launchScreen: typeof browserVersion = {
  hold: () => ignoreErrors(() => SplashScreen.preventAutoHideAsync()),
  hide: () => ignoreErrors(() => SplashScreen.hideAsync()),
};
