import { version } from '../../package.json';
import { platformName } from './platformName';

const IS_IOS = platformName() === 'ios';

// The ID is saved in a cookie so that, like a phone's ID, it survives when the app's storage is cleared.
function readOrCreateId(): string {
  const savedId = /(?:^|; )phone=(\w+)/.exec(document.cookie)?.[1];
  if (savedId) return savedId;
  const newId = crypto.getRandomValues(new BigUint64Array(1))[0].toString(16).padStart(16, '0');
  document.cookie = `phone=${newId}; max-age=31536000; path=/; samesite=strict`;
  return newId;
}
const PHONE_ID = readOrCreateId();

export const deviceInfo = {
  /** Identifies this phone, even after the app has been reinstalled. */
  uniqueId: (): string => PHONE_ID,
  brand: (): string => (IS_IOS ? 'Apple' : 'Web'),
  manufacturer: (): string => (IS_IOS ? 'Apple' : 'Web'),
  model: (): string => (IS_IOS ? 'iPhone' : 'Browser'),
  /** "Handset", "Tablet", "Tv", "Desktop" or "unknown". */
  deviceType: (): string => 'Handset',
  /** Empty if the phone has no name. */
  deviceName: (): string => 'My phone',
  osVersion: (): string => (IS_IOS ? '18.5' : '16'),
  appVersion: (): string => version,
};
