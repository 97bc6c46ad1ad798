import * as SplashScreen from 'expo-splash-screen';
import type { launchScreen as browserVersion } from './launchScreen';
import { callSdk } from './sdkErrors';

export const launchScreen: typeof browserVersion = {
  hold: () => callSdk(() => SplashScreen.preventAutoHideAsync()),
  hide: () => callSdk(() => SplashScreen.hideAsync()),
};
