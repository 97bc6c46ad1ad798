import { record } from '../browser/analyticsLog';

export const start = (): void => record('appsFlyer', 'start');

export const logEvent = (name: string, params: object): void => record('appsFlyer', 'event', name, params);
/** The push token lets the service detect that the app was uninstalled. */
export const updateUninstallToken = (_token: string): void => record('appsFlyer', 'uninstallToken');
