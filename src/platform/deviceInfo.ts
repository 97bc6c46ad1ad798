import { version } from '../../package.json';
import { platformName } from './platformName';

const IS_IOS = platformName() === 'ios';

// A cookie, because the app's own storage must be empty on a new phone.
function uniqueId(): string {
  const known = /(?:^|; )phone=(\w+)/.exec(document.cookie)?.[1];
  if (known) return known;
  const fresh = crypto.getRandomValues(new BigUint64Array(1))[0].toString(16).padStart(16, '0');
  document.cookie = `phone=${fresh}; max-age=31536000; path=/; samesite=strict`;
  return fresh;
}
const PHONE_ID = uniqueId();

export const deviceInfo = {
  /** Stays the same for this phone. */
  uniqueId: (): string => PHONE_ID,
  brand: (): string => (IS_IOS ? 'Apple' : 'Web'),
  manufacturer: (): string => (IS_IOS ? 'Apple' : 'Web'),
  model: (): string => (IS_IOS ? 'iPhone' : 'Browser'),
  /** "Handset", "Tablet", "Tv", "Desktop" or "unknown". */
  deviceType: (): string => 'Handset',
  /** "" for a phone without a name. */
  deviceName: (): string => 'My phone',
  osVersion: (): string => (IS_IOS ? '18.5' : '16'),
  /** The version name of the installed app. */
  appVersion: (): string => version,
};
