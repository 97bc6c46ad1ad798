import { beforeEach, expect, test, vi } from 'vitest';
import type { DeviceStorage } from './storage/deviceStorage';
import { createLongTextStorage } from './storage/longTextStorage';
import { withCleanupWhenFull } from './storage/cleanupWhenFull';
import { withProtectedText } from './storage/protectedText';
import { storage as browserStorage } from './storage';

/** A phone's asynchronous key-value store. */
function createTextStore(texts = new Map<string, string>()) {
  const shelf = {
    read: vi.fn(async (key: string) => texts.get(key) ?? null),
    write: vi.fn(async (pairs: readonly (readonly [string, string])[]) =>
      pairs.forEach(([key, text]) => texts.set(key, text)),
    ),
    remove: vi.fn(async (keys: readonly string[]) => keys.forEach((key) => texts.delete(key))),
    keys: async () => [...texts.keys()],
  };
  return { ...shelf, texts, storage: createLongTextStorage(shelf) };
}

beforeEach(() => localStorage.clear());

test.each<[string, () => DeviceStorage]>([
  ['the browser', () => browserStorage],
  ['a phone', () => createTextStore().storage],
])('in %s, serves requests in order, and returns null for a missing key', async (_where, open) => {
  const storage = open();
  void storage.set('isSkip', 'false');
  const first = storage.get('isSkip');
  void storage.setMany([
    ['isSkip', 'true'],
    ['languages', '[]'],
  ]);
  const many = storage.getMany(['languages', 'absent', 'isSkip']);
  void storage.remove('isSkip');

  expect(await first).toBe('false');
  expect(await many).toEqual([
    ['languages', '[]'],
    ['absent', null],
    ['isSkip', 'true'],
  ]);
  expect(await storage.keys()).toEqual(['languages']);
});

test('splits long texts into pieces that Android can read, and removes them when a text shrinks', async () => {
  const { storage, texts, ...shelf } = createTextStore();
  // An emoji straddles every place where the text could be split.
  const long = `x${'🎬'.repeat(500_000)}`;
  await storage.setMany([
    ['root', long],
    ['isSkip', 'true'],
  ]);
  expect(Math.max(...[...texts.values()].map((text) => Buffer.byteLength(text)))).toBeLessThan(1_000_000);
  expect([...texts.values()].every((text) => text.isWellFormed())).toBe(true);
  expect(await storage.keys()).toEqual(['root', 'isSkip']);

  // The next start only knows what is stored on the phone.
  const next = createLongTextStorage(shelf);
  expect(await next.get('root')).toBe(long);
  await next.set('root', long.slice(0, 700_001));
  expect(await next.get('root')).toBe(long.slice(0, 700_001));
  await next.set('root', '{}');
  expect([...texts]).toEqual([
    ['root', '{}'],
    ['isSkip', 'true'],
  ]);
});

test('treats an entry that is too big to read as missing, but reports other failures', async () => {
  const { storage, read } = createTextStore();
  read.mockRejectedValueOnce(new Error('Row too big to fit into CursorWindow requiredPos=0, totalRows=1'));
  expect(await storage.get('root')).toBeNull();
  read.mockRejectedValueOnce(new Error('disk I/O error'));
  await expect(storage.get('root')).rejects.toThrow('disk');
  expect(await storage.get('root')).toBeNull();
});

test("a full device drops Home's rows to make room for the user's own data", async () => {
  const kept = ['HOME_WIDGETS', 'HOME_WIDGETS_widget7', 'languages'].map((key) => [key, '[]'] as const);
  const { storage, texts, write } = createTextStore(new Map(kept));
  const roomy = withCleanupWhenFull(storage);
  write.mockRejectedValueOnce(new Error('full'));
  await roomy.set('watchlist', '[3]');
  expect([...texts.keys()]).toEqual(['languages', 'watchlist']);

  write.mockRejectedValueOnce(new Error('full'));
  await expect(roomy.set('HOME_WIDGETS', '[1]')).rejects.toThrow('full');
});

test('the sign-in of an older release moves into the protected store', async () => {
  const { storage, texts } = createTextStore(new Map([['signIn', 'old']]));
  let locked: string | null = null;
  const vault = {
    read: vi.fn(async () => locked),
    write: vi.fn(async (text: string) => void (locked = text)),
    remove: async () => void (locked = null),
  };
  const start = () => withProtectedText(storage, 'signIn', vault);

  vault.write.mockRejectedValueOnce(new Error('no key'));
  expect(await start().get('signIn')).toBe('old');
  expect(texts.get('signIn')).toBe('old');

  const next = start();
  expect(await next.get('signIn')).toBe('old');
  expect([locked, texts.size]).toEqual(['old', 0]);

  await next.set('signIn', 'new');
  expect([await next.get('signIn'), await start().get('signIn'), texts.size]).toEqual(['new', 'new', 0]);
  await next.remove('signIn');
  expect([await next.get('signIn'), await start().get('signIn')]).toEqual([null, null]);

  vault.read.mockRejectedValueOnce(new Error('locked'));
  const locked2 = start();
  await expect(locked2.get('signIn')).rejects.toThrow('locked');
  expect(await locked2.get('signIn')).toBeNull();
});

test("a sign-out isn't overtaken by the sign-in before it", async () => {
  let locked: string | null = null;
  const vault = {
    read: async () => locked,
    // Encrypting a text takes longer than removing one.
    write: (text: string) =>
      new Promise<void>((resolve) =>
        setTimeout(() => {
          locked = text;
          resolve();
        }, 10),
      ),
    remove: async () => void (locked = null),
  };
  const storage = withProtectedText(createTextStore().storage, 'signIn', vault);
  void storage.set('signIn', 'somebody');
  const whileSignedIn = storage.get('signIn');
  await storage.remove('signIn');
  expect([await whileSignedIn, locked, await storage.get('signIn')]).toEqual(['somebody', null, null]);
});
