import * as Application from 'expo-application';
import * as Crypto from 'expo-crypto';
import * as Device from 'expo-device';
import * as SecureStore from 'expo-secure-store';
import { logSdkError } from '@/utils/caughtErrors';
import type { deviceInfo as browserDeviceInfo } from './deviceInfo';
import { platformName } from './platformName';
import { secureStorage } from './storage/secureStorage';

const TYPE_NAMES: Record<Device.DeviceType, string> = {
  [Device.DeviceType.UNKNOWN]: 'unknown',
  [Device.DeviceType.PHONE]: 'Handset',
  [Device.DeviceType.TABLET]: 'Tablet',
  [Device.DeviceType.DESKTOP]: 'Desktop',
  [Device.DeviceType.TV]: 'Tv',
};

// iOS has no permanent device ID, so the app saves its own in the keychain, where it survives a reinstall.
function readOrCreateKeychainId(): string {
  const savedId = secureStorage.readSync('phoneId');
  if (savedId) return savedId;
  // Older releases saved the ID in the keychain's default service. Reading it throws while the phone is locked. Don't
  // catch the error here, or a new ID would replace the old one.
  const id = SecureStore.getItem('phoneId') ?? Crypto.randomUUID();
  secureStorage.writeSync('phoneId', id);
  return id;
}

function getUniqueId(): string {
  try {
    return platformName() === 'android' ? Application.getAndroidId() : readOrCreateKeychainId();
  } catch (error) {
    logSdkError(error);
    return Crypto.randomUUID();
  }
}
const PHONE_ID = getUniqueId();

export const deviceInfo: typeof browserDeviceInfo = {
  uniqueId: () => PHONE_ID,
  brand: () => Device.brand ?? '',
  manufacturer: () => Device.manufacturer ?? '',
  model: () => Device.modelName ?? '',
  deviceType: () => TYPE_NAMES[Device.deviceType ?? Device.DeviceType.UNKNOWN],
  deviceName: () => Device.deviceName ?? '',
  osVersion: () => Device.osVersion ?? '',
  appVersion: () => Application.nativeApplicationVersion ?? '',
};
