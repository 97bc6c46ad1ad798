import AppsFlyer from 'react-native-appsflyer';
import type * as Browser from './appsFlyer';
import { measure } from './measuring';
import { orElse } from '../quietly';

export const start: typeof Browser.start = (options) =>
  new Promise((resolve) =>
    measure(() =>
      resolve(
        orElse(async () => {
          await AppsFlyer.initSdk(options);
          return true;
        }, false),
      ),
    ),
  );

export const logEvent: typeof Browser.logEvent = (name, params) =>
  measure(() => AppsFlyer.logEvent(name, params));
export const collectAndroidId = (isOn: boolean): void => measure(() => AppsFlyer.setCollectAndroidID(isOn));
export const updateUninstallToken = (token: string): void =>
  measure(() => AppsFlyer.updateServerUninstallToken(token));
