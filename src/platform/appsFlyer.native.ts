import AppsFlyer from 'react-native-appsflyer';
import type * as Browser from './appsFlyer';
import { quietly } from './quietly';

export const start: typeof Browser.start = async (options) => {
  try {
    await AppsFlyer.initSdk(options);
    return true;
  } catch {
    return false;
  }
};

export const logEvent: typeof Browser.logEvent = (name, params) =>
  quietly(() => AppsFlyer.logEvent(name, params));
export const collectAndroidId = (isOn: boolean): void => quietly(() => AppsFlyer.setCollectAndroidID(isOn));
export const updateUninstallToken = (token: string): void =>
  quietly(() => AppsFlyer.updateServerUninstallToken(token));
