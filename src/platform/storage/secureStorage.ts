import * as SecureStore from 'expo-secure-store';

// Entries have to be readable while the phone is locked, because a push notification can start the app then. They are
// never restored to another phone.
const KEYCHAIN_OPTIONS: SecureStore.SecureStoreOptions = {
  keychainService: 'strimzo',
  keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY,
};

export const secureStorage = {
  read: (key: string) => SecureStore.getItemAsync(key, KEYCHAIN_OPTIONS),
  write: (key: string, text: string) => SecureStore.setItemAsync(key, text, KEYCHAIN_OPTIONS),
  remove: (key: string) => SecureStore.deleteItemAsync(key, KEYCHAIN_OPTIONS),
  readSync: (key: string) => SecureStore.getItem(key, KEYCHAIN_OPTIONS),
  writeSync: (key: string, text: string) => SecureStore.setItem(key, text, KEYCHAIN_OPTIONS),
};
