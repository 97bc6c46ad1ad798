import { record } from '../browser/analyticsLog';

export type AppsFlyerOptions = {
  devKey: string;
  appId: string;
  isDebug: boolean;
  onInstallConversionDataListener: boolean;
  onDeepLinkListener: boolean;
};

/** Answers whether the service has started. */
export async function start({ devKey: _devKey, ...options }: AppsFlyerOptions): Promise<boolean> {
  record('appsFlyer', 'start', undefined, options);
  return true;
}

export const logEvent = (name: string, params: object): void => record('appsFlyer', 'event', name, params);
export const collectAndroidId = (isOn: boolean): void =>
  record('appsFlyer', 'collectAndroidId', undefined, isOn);
/** With the push token the service notices that the app was removed. */
export const updateUninstallToken = (_token: string): void => record('appsFlyer', 'uninstallToken');
