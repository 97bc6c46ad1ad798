import { record } from '../browser/analyticsLog';

export const start = (): void => record('appsFlyer', 'start');

export const logEvent = (name: string, params: object): void => record('appsFlyer', 'event', name, params);
/** With the push token the service notices that the app was removed. */
export const updateUninstallToken = (_token: string): void => record('appsFlyer', 'uninstallToken');
