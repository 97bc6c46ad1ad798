import { logAnalyticsCall } from '../browser/analyticsLog';

export const start = (): void => logAnalyticsCall('appsFlyer', 'start');

export const logEvent = (name: string, params: object): void =>
  logAnalyticsCall('appsFlyer', 'event', { name, params });
/** Sends the push token, which lets AppsFlyer detect that the app was uninstalled. */
export const enableUninstallTracking = (_token: string): void =>
  logAnalyticsCall('appsFlyer', 'uninstallToken');
