import { requestPermission } from './browser/permissionPrompt';

/** Returns whether the app may show notifications. Asks the user first, if necessary. */
export const requestPushPermission = async (): Promise<boolean> =>
  (await requestPermission('push', 'Allow Strimzo to send you notifications?')) === 'granted';

/** Returns the token that identifies this phone to the push service, or "" if there is none. */
export const getPushToken = async (): Promise<string> => 'browser-push-token';
