import { logIfBug } from '@/utils/caughtErrors';
import type { DeviceStorage } from './deviceStorage';
import { createQueue } from './createQueue';

/** One text in the phone's protected store. */
type Vault = {
  read(): Promise<string | null>;
  write(text: string): Promise<void>;
  remove(): Promise<void>;
};

/**
 * Keeps one key of the storage in the phone's protected store. An unprotected entry from an older release is moved
 * there when it's first read.
 */
export function withProtectedText(storage: DeviceStorage, protectedKey: string, vault: Vault): DeviceStorage {
  // Keeps a sign-out from being overtaken by the sign-in before it.
  const next = createQueue();
  // Cached, because reading the vault is slow, and every request needs the text.
  let known: string | null | undefined;

  async function open(): Promise<string | null> {
    const [kept, clear] = await Promise.all([vault.read(), storage.get(protectedKey)]);
    if (clear === null) return kept;
    if (kept === null) await vault.write(clear).then(removeClearText, logIfBug);
    else await removeClearText();
    return kept ?? clear;
  }
  // If it can't be removed or moved, it stays there until a later start.
  const removeClearText = () => storage.remove(protectedKey).catch(logIfBug);

  const read = () => next(async () => (known === undefined ? (known = await open()) : known));
  const write = (text: string) =>
    next(async () => {
      await vault.write(text);
      known = text;
      await removeClearText();
    });
  const remove = () =>
    next(async () => {
      known = null;
      await Promise.all([vault.remove(), storage.remove(protectedKey)]);
    });

  return {
    ...storage,
    get: (key) => (key === protectedKey ? read() : storage.get(key)),
    set: (key, text) => (key === protectedKey ? write(text) : storage.set(key, text)),
    remove: (key) => (key === protectedKey ? remove() : storage.remove(key)),
  };
}
