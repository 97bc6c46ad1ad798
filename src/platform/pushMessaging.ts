import { askPermission } from './browser/permissionPrompt';

/** Asks whether the app may show notifications, and returns the answer. */
export const requestPermission = async (): Promise<boolean> =>
  (await askPermission('push', 'Allow Strimzo to send you notifications?')) === 'granted';

/** The token by which the push service reaches this phone, or "" if there is none. */
export const token = async (): Promise<string> => 'browser-push-token';
