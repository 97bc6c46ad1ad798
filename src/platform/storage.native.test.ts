import { beforeEach, expect, test, vi } from 'vitest';
import { SIGN_IN_KEY } from '@/constants/storageKeys';

const phone = vi.hoisted(() => ({
  entries: new Map<string, string>(),
  secureEntries: new Map<string, string>(),
}));
vi.mock('@react-native-async-storage/async-storage', () => ({
  default: {
    getItem: async (key: string) => {
      const text = phone.entries.get(key) || null;
      // Android can't read entries of more than two megabytes.
      if (text && Buffer.byteLength(text) > 2_000_000)
        throw new Error('Row too big to fit into CursorWindow');
      return text;
    },
    multiSet: async (pairs: [string, string][]) =>
      pairs.forEach(([key, text]) => phone.entries.set(key, text)),
    multiRemove: async (keys: string[]) => keys.forEach((key) => phone.entries.delete(key)),
    getAllKeys: async () => [...phone.entries.keys()],
  },
}));
vi.mock('expo-secure-store', () => {
  const checkKey = (key: string) => {
    if (!/^[\w.-]+$/.test(key)) throw new Error('Invalid key provided to SecureStore.');
    return key;
  };
  return {
    AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY: 3,
    getItemAsync: async (key: string) => phone.secureEntries.get(checkKey(key)) ?? null,
    setItemAsync: async (key: string, text: string) => void phone.secureEntries.set(checkKey(key), text),
    deleteItemAsync: async (key: string) => void phone.secureEntries.delete(checkKey(key)),
  };
});

/** Restarts the app and returns its storage. */
const reopenStorage = async () => {
  vi.resetModules();
  return (await import('./storage.native')).storage;
};

beforeEach(() => {
  phone.entries.clear();
  phone.secureEntries.clear();
});

test('saves the sign-in data only in secure storage', async () => {
  const storage = await reopenStorage();
  await storage.set(SIGN_IN_KEY, 'token');
  expect([...phone.secureEntries.values()]).toEqual(['token']);
  expect([...phone.entries.values()]).not.toContain('token');

  const restartedStorage = await reopenStorage();
  expect(await restartedStorage.get(SIGN_IN_KEY)).toBe('token');
  await restartedStorage.remove(SIGN_IN_KEY);
  expect([phone.secureEntries.size, await (await reopenStorage()).get(SIGN_IN_KEY)]).toEqual([0, null]);
});

test('saves text that is too long for a single entry on Android', async () => {
  const longText = 'क'.repeat(2_500_000);
  await (await reopenStorage()).set('root', longText);
  expect((await (await reopenStorage()).get('root')) === longText).toBe(true);
  expect(phone.secureEntries.size).toBe(0);
});
