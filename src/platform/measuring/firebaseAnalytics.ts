import { record } from '../browser/analyticsLog';

export const logEvent = (name: string, params?: object): void => record('firebase', 'event', name, params);

/** Resolves when the service has recorded the screen view, and rejects if that fails. */
export const logScreenView = async (params: { screen_name: string; screen_class: string }): Promise<void> =>
  record('firebase', 'screenView', params.screen_name, params);

export const setUserProperty = (name: string, value: string): void =>
  record('firebase', 'userProperty', name, value);

export const setCollectionEnabled = (isOn: boolean): void =>
  record('firebase', 'collectionEnabled', undefined, isOn);
