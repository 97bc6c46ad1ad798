import AsyncStorage from '@react-native-async-storage/async-storage';
import type { storage as browserStorage } from './storage';

export const storage: typeof browserStorage = {
  get: (key) => AsyncStorage.getItem(key),
  // The library puts its own multi-read off for a moment, and later writes would overtake it.
  getMany: (keys) => Promise.all(keys.map(async (key) => [key, await AsyncStorage.getItem(key)])),
  set: (key, text) => AsyncStorage.setItem(key, text),
  setMany: (pairs) => AsyncStorage.multiSet(pairs.map(([key, text]) => [key, text])),
  remove: (key) => AsyncStorage.removeItem(key),
  keys: async () => [...(await AsyncStorage.getAllKeys())],
};
