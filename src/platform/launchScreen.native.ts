import * as SplashScreen from 'expo-splash-screen';
import type { launchScreen as browserVersion } from './launchScreen';

const ignore = () => undefined;

export const launchScreen: typeof browserVersion = {
  hold: () => void SplashScreen.preventAutoHideAsync().catch(ignore),
  hide: () => void SplashScreen.hideAsync().catch(ignore),
};
