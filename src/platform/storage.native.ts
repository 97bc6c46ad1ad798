import AsyncStorage from '@react-native-async-storage/async-storage';
import { SIGN_IN_KEY } from '@/constants/storageKeys';
import type { DeviceStorage } from './storage/deviceStorage';
import { createLongTextStorage } from './storage/longTextStorage';
import { withCleanupWhenFull } from './storage/cleanupWhenFull';
import { withSecureEntry } from './storage/secureEntry';
import { secureStorage } from './storage/secureStorage';

const longTextStorage = createLongTextStorage({
  read: (key) => AsyncStorage.getItem(key),
  write: (pairs) => AsyncStorage.multiSet(pairs.map(([key, text]) => [key, text])),
  remove: (keys) => AsyncStorage.multiRemove([...keys]),
  keys: () => AsyncStorage.getAllKeys(),
});

export const storage: DeviceStorage = withSecureEntry(withCleanupWhenFull(longTextStorage), SIGN_IN_KEY, {
  read: () => secureStorage.read(SIGN_IN_KEY),
  write: (text) => secureStorage.write(SIGN_IN_KEY, text),
  remove: () => secureStorage.remove(SIGN_IN_KEY),
});
