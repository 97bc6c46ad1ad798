import { beforeEach, expect, test, vi } from 'vitest';
import { SIGN_IN_KEY } from '@/constants/storageKeys';

const phone = vi.hoisted(() => ({
  texts: new Map<string, string>(),
  secureTexts: new Map<string, string>(),
}));
vi.mock('@react-native-async-storage/async-storage', () => ({
  default: {
    getItem: async (key: string) => {
      const text = phone.texts.get(key) || null;
      // Android can't read entries of more than two megabytes.
      if (text && Buffer.byteLength(text) > 2_000_000)
        throw new Error('Row too big to fit into CursorWindow');
      return text;
    },
    multiSet: async (pairs: [string, string][]) => pairs.forEach(([key, text]) => phone.texts.set(key, text)),
    multiRemove: async (keys: string[]) => keys.forEach((key) => phone.texts.delete(key)),
    getAllKeys: async () => [...phone.texts.keys()],
  },
}));
vi.mock('expo-secure-store', () => {
  const checkKey = (key: string) => {
    if (!/^[\w.-]+$/.test(key)) throw new Error('Invalid key provided to SecureStore.');
    return key;
  };
  return {
    AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY: 3,
    getItemAsync: async (key: string) => phone.secureTexts.get(checkKey(key)) ?? null,
    setItemAsync: async (key: string, text: string) => void phone.secureTexts.set(checkKey(key), text),
    deleteItemAsync: async (key: string) => void phone.secureTexts.delete(checkKey(key)),
  };
});

const restart = async () => {
  vi.resetModules();
  return (await import('./storage.native')).storage;
};

beforeEach(() => {
  phone.texts.clear();
  phone.secureTexts.clear();
});

test('stores only the sign-in data in secure storage', async () => {
  const storage = await restart();
  const longText = 'क'.repeat(2_500_000);
  await storage.set(SIGN_IN_KEY, 'token');
  await storage.set('root', longText);
  expect([...phone.secureTexts.values()]).toEqual(['token']);
  expect([...phone.texts.values()]).not.toContain('token');

  const restartedStorage = await restart();
  expect(await restartedStorage.get(SIGN_IN_KEY)).toBe('token');
  expect((await restartedStorage.get('root')) === longText).toBe(true);
  await restartedStorage.remove(SIGN_IN_KEY);
  expect([phone.secureTexts.size, await (await restart()).get(SIGN_IN_KEY)]).toEqual([0, null]);
});
