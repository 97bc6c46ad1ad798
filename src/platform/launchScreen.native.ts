import * as SplashScreen from 'expo-splash-screen';
import type { launchScreen as browserVersion } from './launchScreen';
import { quietly } from './quietly';

export const launchScreen: typeof browserVersion = {
  hold: () => quietly(() => SplashScreen.preventAutoHideAsync()),
  hide: () => quietly(() => SplashScreen.hideAsync()),
};
