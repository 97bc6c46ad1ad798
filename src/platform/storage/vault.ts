import * as SecureStore from 'expo-secure-store';

// Readable while the phone is locked, as a push can start the app then, and never restored to another phone.
const ACCESS: SecureStore.SecureStoreOptions = {
  keychainService: 'strimzo',
  keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY,
};

/** The phone's protected store. */
export const vault = {
  read: (key: string) => SecureStore.getItemAsync(key, ACCESS),
  write: (key: string, text: string) => SecureStore.setItemAsync(key, text, ACCESS),
  remove: (key: string) => SecureStore.deleteItemAsync(key, ACCESS),
  readNow: (key: string) => SecureStore.getItem(key, ACCESS),
  writeNow: (key: string, text: string) => SecureStore.setItem(key, text, ACCESS),
};
