import { beforeEach, expect, test, vi } from 'vitest';
import type { DeviceStorage } from './storage/deviceStorage';
import { createLongTextStorage } from './storage/longTextStorage';
import { withCleanupWhenFull } from './storage/cleanupWhenFull';
import { withSecureEntry } from './storage/secureEntry';
import { storage as browserStorage } from './storage';

/** Returns a phone's key-value store, its entries, and the app storage built on it. */
function createTextStore(entries = new Map<string, string>()) {
  const textStore = {
    read: vi.fn(async (key: string) => entries.get(key) ?? null),
    write: vi.fn(async (pairs: readonly (readonly [string, string])[]) =>
      pairs.forEach(([key, text]) => entries.set(key, text)),
    ),
    remove: vi.fn(async (keys: readonly string[]) => keys.forEach((key) => entries.delete(key))),
    keys: async () => [...entries.keys()],
  };
  return { ...textStore, entries, storage: createLongTextStorage(textStore) };
}

beforeEach(() => localStorage.clear());

test.each<[string, () => DeviceStorage]>([
  ['in the browser', () => browserStorage],
  ['on a phone', () => createTextStore().storage],
])('%s, processes storage requests in order', async (_case, openStorage) => {
  const storage = openStorage();
  void storage.set('isSkip', 'false');
  const firstText = storage.get('isSkip');
  void storage.setMany([
    ['isSkip', 'true'],
    ['languages', '[]'],
  ]);
  const laterPairs = storage.getMany(['languages', 'absent', 'isSkip']);
  void storage.remove('isSkip');

  expect(await firstText).toBe('false');
  expect(await laterPairs).toEqual([
    ['languages', '[]'],
    ['absent', null],
    ['isSkip', 'true'],
  ]);
  expect(await storage.keys()).toEqual(['languages']);
});

test('splits long text into pieces that Android can read, and joins them after a restart', async () => {
  const { storage, entries, ...textStore } = createTextStore();
  // Because of the "x", a split at an even position would cut an emoji in half.
  const longText = `x${'🎬'.repeat(500_000)}`;
  await storage.setMany([
    ['root', longText],
    ['isSkip', 'true'],
  ]);
  expect(Math.max(...[...entries.values()].map((text) => Buffer.byteLength(text)))).toBeLessThan(1_000_000);
  expect([...entries.values()].every((text) => text.isWellFormed())).toBe(true);
  expect(await storage.keys()).toEqual(['root', 'isSkip']);

  // After a restart, only the entries on the phone are known.
  const restartedStorage = createLongTextStorage(textStore);
  expect(await restartedStorage.get('root')).toBe(longText);
  await restartedStorage.set('root', longText.slice(0, 700_001));
  expect(await restartedStorage.get('root')).toBe(longText.slice(0, 700_001));
  await restartedStorage.set('root', '{}');
  expect([...entries]).toEqual([
    ['root', '{}'],
    ['isSkip', 'true'],
  ]);
});

test("treats an entry as missing if it's too big to read, but not after other read errors", async () => {
  const { storage, read } = createTextStore();
  read.mockRejectedValueOnce(new Error('Row too big to fit into CursorWindow requiredPos=0, totalRows=1'));
  expect(await storage.get('root')).toBeNull();
  read.mockRejectedValueOnce(new Error('disk I/O error'));
  await expect(storage.get('root')).rejects.toThrow('disk');
  expect(await storage.get('root')).toBeNull();
});

test("deletes Home's saved rows to make room for user data, but not for new Home rows", async () => {
  const initialEntries = ['HOME_WIDGETS', 'HOME_WIDGETS_widget7', 'languages'].map(
    (key) => [key, '[]'] as const,
  );
  const { storage, entries, write } = createTextStore(new Map(initialEntries));
  const storageWithCleanup = withCleanupWhenFull(storage);
  write.mockRejectedValueOnce(new Error('full'));
  await storageWithCleanup.set('watchlist', '[3]');
  expect([...entries.keys()]).toEqual(['languages', 'watchlist']);

  write.mockRejectedValueOnce(new Error('full'));
  await expect(storageWithCleanup.set('HOME_WIDGETS', '[1]')).rejects.toThrow('full');
});

/** Creates a phone with these entries, and an empty secure entry for the sign-in data. */
function createPhone(entries?: Map<string, string>) {
  const textStore = createTextStore(entries);
  let secureText: string | null = null;
  const secureEntry = {
    read: vi.fn(async () => secureText),
    write: vi.fn(async (text: string) => void (secureText = text)),
    remove: async () => void (secureText = null),
  };
  return {
    entries: textStore.entries,
    secureEntry,
    openStorage: () => withSecureEntry(textStore.storage, 'signIn', secureEntry),
  };
}

test('moves the sign-in data of an older release to secure storage, even if the first attempt fails', async () => {
  const { entries, secureEntry, openStorage } = createPhone(new Map([['signIn', 'old']]));
  secureEntry.write.mockRejectedValueOnce(new Error('no key'));
  expect(await openStorage().get('signIn')).toBe('old');
  expect(entries.get('signIn')).toBe('old');

  expect(await openStorage().get('signIn')).toBe('old');
  expect([await secureEntry.read(), entries.size]).toEqual(['old', 0]);
});

test('saves, replaces and removes the sign-in data only in secure storage', async () => {
  const { entries, openStorage } = createPhone();
  const storage = openStorage();
  await storage.set('signIn', 'old');
  await storage.set('signIn', 'new');
  expect([await storage.get('signIn'), await openStorage().get('signIn'), entries.size]).toEqual([
    'new',
    'new',
    0,
  ]);
  await storage.remove('signIn');
  expect([await storage.get('signIn'), await openStorage().get('signIn')]).toEqual([null, null]);
});

test('can read the sign-in data once secure storage is unlocked', async () => {
  const { secureEntry, openStorage } = createPhone();
  await openStorage().set('signIn', 'token');
  secureEntry.read.mockRejectedValueOnce(new Error('locked'));
  const storage = openStorage();
  await expect(storage.get('signIn')).rejects.toThrow('locked');
  expect(await storage.get('signIn')).toBe('token');
});

test('finishes saving a sign-in before a sign-out removes it', async () => {
  let secureText: string | null = null;
  const secureEntry = {
    read: async () => secureText,
    // Writing takes longer than removing, because the phone encrypts the text.
    write: (text: string) =>
      new Promise<void>((resolve) =>
        setTimeout(() => {
          secureText = text;
          resolve();
        }, 10),
      ),
    remove: async () => void (secureText = null),
  };
  const storage = withSecureEntry(createTextStore().storage, 'signIn', secureEntry);
  void storage.set('signIn', 'token');
  const textBeforeRemoval = storage.get('signIn');
  await storage.remove('signIn');
  expect([await textBeforeRemoval, secureText, await storage.get('signIn')]).toEqual(['token', null, null]);
});
