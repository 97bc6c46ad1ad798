import { logIfBug } from '@/utils/caughtErrors';
import type { DeviceStorage } from './deviceStorage';
import { createQueue } from './createQueue';

type SecureEntry = {
  read(): Promise<string | null>;
  write(text: string): Promise<void>;
  remove(): Promise<void>;
};

/** Saves one key's text in secure storage. Text that older releases saved unencrypted moves there on the first read. */
export function withSecureEntry(
  storage: DeviceStorage,
  secureKey: string,
  secureEntry: SecureEntry,
): DeviceStorage {
  // Runs one operation at a time. Otherwise, a sign-out could finish before the sign-in that precedes it.
  const enqueue = createQueue();
  // Cached, because reading secure storage is slow, and every server request needs the sign-in data.
  let cachedText: string | null | undefined;

  async function readAndMigrate(): Promise<string | null> {
    const [secureText, plainText] = await Promise.all([secureEntry.read(), storage.get(secureKey)]);
    if (plainText === null) return secureText;
    if (secureText === null) await secureEntry.write(plainText).then(removePlainText, logIfBug);
    else await removePlainText();
    return secureText ?? plainText;
  }
  // If this fails, the app tries again at its next launch.
  const removePlainText = () => storage.remove(secureKey).catch(logIfBug);

  const read = () =>
    enqueue(async () => (cachedText === undefined ? (cachedText = await readAndMigrate()) : cachedText));
  const write = (text: string) =>
    enqueue(async () => {
      await secureEntry.write(text);
      cachedText = text;
      await removePlainText();
    });
  const remove = () =>
    enqueue(async () => {
      cachedText = null;
      await Promise.all([secureEntry.remove(), storage.remove(secureKey)]);
    });

  // The other methods don't support the secure key.
  return {
    ...storage,
    get: (key) => (key === secureKey ? read() : storage.get(key)),
    set: (key, text) => (key === secureKey ? write(text) : storage.set(key, text)),
    remove: (key) => (key === secureKey ? remove() : storage.remove(key)),
  };
}
