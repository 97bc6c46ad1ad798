import { logAnalyticsCall } from '../browser/analyticsLog';

export const logEvent = (name: string, params?: object): void =>
  logAnalyticsCall('firebase', 'event', { name, params });

/**
 * Resolves when Firebase has recorded the screen view, and rejects if that fails. On phones, it stays pending until the
 * user allows tracking.
 */
export const logScreenView = async (params: { screen_name: string; screen_class: string }): Promise<void> =>
  logAnalyticsCall('firebase', 'screenView', { name: params.screen_name, params });

export const setUserProperty = (name: string, value: string): void =>
  logAnalyticsCall('firebase', 'userProperty', { name, params: value });

export const setCollectionEnabled = (isOn: boolean): void =>
  logAnalyticsCall('firebase', 'collectionEnabled', { params: isOn });
