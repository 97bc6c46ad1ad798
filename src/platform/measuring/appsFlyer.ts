import { logAnalyticsCall } from '../browser/analyticsLog';

export const start = (): void => logAnalyticsCall('appsFlyer', 'start');

export const logEvent = (name: string, params: object): void =>
  logAnalyticsCall('appsFlyer', 'event', name, params);
/** Lets the service detect with the push token that the app was uninstalled. */
export const updateUninstallToken = (_token: string): void => logAnalyticsCall('appsFlyer', 'uninstallToken');
