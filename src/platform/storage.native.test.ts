import { beforeEach, expect, test, vi } from 'vitest';
import { SIGN_IN_KEY } from '@/constants/storageKeys';

const phone = vi.hoisted(() => ({ texts: new Map<string, string>(), locked: new Map<string, string>() }));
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
  const checked = (key: string) => {
    if (!/^[\w.-]+$/.test(key)) throw new Error('Invalid key provided to SecureStore.');
    return key;
  };
  return {
    AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY: 3,
    getItemAsync: async (key: string) => phone.locked.get(checked(key)) ?? null,
    setItemAsync: async (key: string, text: string) => void phone.locked.set(checked(key), text),
    deleteItemAsync: async (key: string) => void phone.locked.delete(checked(key)),
  };
});

const start = async () => {
  vi.resetModules();
  return (await import('./storage.native')).storage;
};

beforeEach(() => {
  phone.texts.clear();
  phone.locked.clear();
});

test('keeps the sign-in in the protected store, and other texts, however long, in the open one', async () => {
  const storage = await start();
  const long = 'क'.repeat(2_500_000);
  await storage.set(SIGN_IN_KEY, 'token');
  await storage.set('root', long);
  expect([...phone.locked.values()]).toEqual(['token']);
  expect([...phone.texts.values()]).not.toContain('token');

  const next = await start();
  expect(await next.get(SIGN_IN_KEY)).toBe('token');
  expect((await next.get('root')) === long).toBe(true);
  await next.remove(SIGN_IN_KEY);
  expect([phone.locked.size, await (await start()).get(SIGN_IN_KEY)]).toEqual([0, null]);
});
