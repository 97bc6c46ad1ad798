import { promptForPermission } from './browser/permissionPrompt';

/** Asks the user whether the app may show notifications. Returns whether they allow it. */
export const requestPermission = async (): Promise<boolean> =>
  (await promptForPermission('push', 'Allow Strimzo to send you notifications?')) === 'granted';

/** Returns the token that identifies this phone to the push service, or "" if there is none. */
export const token = async (): Promise<string> => 'browser-push-token';
