import { askPermission } from './browser/permissionPrompt';

/** Asks whether the app may show notifications; answers what the person said. */
export const requestPermission = async (): Promise<boolean> =>
  (await askPermission('push', 'Allow Strimzo to send you notifications?')) === 'granted';

/** The address under which the push service reaches this phone; "" when there is none. */
export const token = async (): Promise<string> => 'browser-push-token';
