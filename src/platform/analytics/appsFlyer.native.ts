import AppsFlyer from 'react-native-appsflyer';
import { config } from '../config';
import { platformName } from '../platformName';
import type * as BrowserVersion from './appsFlyer';
import { whenTrackingAllowed } from './whenTrackingAllowed';

export const start = (): void =>
  whenTrackingAllowed(async () => {
    await AppsFlyer.initSdk({
      isDebug: false,
      devKey: config.APPSFLYER_DEV_KEY,
      appId: config.APPSFLYER_APP_ID,
      onInstallConversionDataListener: true,
      onDeepLinkListener: true,
    });
    if (platformName() === 'android') AppsFlyer.setCollectAndroidID(true);
  });

export const logEvent: typeof BrowserVersion.logEvent = (name, params) =>
  whenTrackingAllowed(() => AppsFlyer.logEvent(name, params));
export const enableUninstallTracking = (token: string): void =>
  whenTrackingAllowed(() => AppsFlyer.updateServerUninstallToken(token));
