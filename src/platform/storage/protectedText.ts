import { logIfBug } from '@/utils/caughtErrors';
import type { DeviceStorage } from './deviceStorage';
import { createQueue } from './createQueue';

/** An entry in the phone's protected store. */
type Vault = {
  read(): Promise<string | null>;
  write(text: string): Promise<void>;
  remove(): Promise<void>;
};

/**
 * Stores the text of one key in the phone's protected store. If an older release has stored it unprotected, moves it
 * there on the first read.
 */
export function withProtectedText(storage: DeviceStorage, protectedKey: string, vault: Vault): DeviceStorage {
  // Runs one operation at a time. Otherwise, a sign-out could finish before the sign-in that precedes it.
  const enqueue = createQueue();
  // Cached, because reading the protected store is slow, and every request needs the text.
  let cachedText: string | null | undefined;

  async function readAndMigrate(): Promise<string | null> {
    const [protectedText, unprotectedText] = await Promise.all([vault.read(), storage.get(protectedKey)]);
    if (unprotectedText === null) return protectedText;
    if (protectedText === null) await vault.write(unprotectedText).then(removeUnprotectedText, logIfBug);
    else await removeUnprotectedText();
    return protectedText ?? unprotectedText;
  }
  // If this fails, the next start of the app tries again.
  const removeUnprotectedText = () => storage.remove(protectedKey).catch(logIfBug);

  const read = () =>
    enqueue(async () => (cachedText === undefined ? (cachedText = await readAndMigrate()) : cachedText));
  const write = (text: string) =>
    enqueue(async () => {
      await vault.write(text);
      cachedText = text;
      await removeUnprotectedText();
    });
  const remove = () =>
    enqueue(async () => {
      cachedText = null;
      await Promise.all([vault.remove(), storage.remove(protectedKey)]);
    });

  return {
    ...storage,
    get: (key) => (key === protectedKey ? read() : storage.get(key)),
    set: (key, text) => (key === protectedKey ? write(text) : storage.set(key, text)),
    remove: (key) => (key === protectedKey ? remove() : storage.remove(key)),
  };
}
