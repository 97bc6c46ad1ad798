import AsyncStorage from '@react-native-async-storage/async-storage';
import { SIGN_IN_KEY } from '@/constants/storageKeys';
import type { DeviceStorage } from './storage/deviceStorage';
import { createLongTextStorage } from './storage/longTextStorage';
import { withCleanupWhenFull } from './storage/cleanupWhenFull';
import { withProtectedText } from './storage/protectedText';
import { vault } from './storage/vault';

const longTextStorage = createLongTextStorage({
  read: (key) => AsyncStorage.getItem(key),
  write: (pairs) => AsyncStorage.multiSet(pairs.map(([key, text]) => [key, text])),
  remove: (keys) => AsyncStorage.multiRemove([...keys]),
  keys: () => AsyncStorage.getAllKeys(),
});

export const storage: DeviceStorage = withProtectedText(withCleanupWhenFull(longTextStorage), SIGN_IN_KEY, {
  read: () => vault.read(SIGN_IN_KEY),
  write: (text) => vault.write(SIGN_IN_KEY, text),
  remove: () => vault.remove(SIGN_IN_KEY),
});
