import type { DeviceStorage } from './deviceStorage';

/** One text in the phone's protected store. */
export type Vault = {
  read(): Promise<string | null>;
  write(text: string): Promise<void>;
  remove(): Promise<void>;
};

/**
 * Puts one key of the storage into the phone's protected store. What an older release kept in the clear moves there
 * with the first reading.
 */
export function withProtectedText(storage: DeviceStorage, protectedKey: string, vault: Vault): DeviceStorage {
  // Opening the vault takes a while, and every request asks for the text.
  let known: Promise<string | null> | undefined;

  async function open(): Promise<string | null> {
    const [kept, clear] = await Promise.all([vault.read(), storage.get(protectedKey)]);
    if (clear === null) return kept;
    try {
      if (kept === null) await vault.write(clear);
      await storage.remove(protectedKey);
    } catch {
      // It stays where it is, and moves at another start.
    }
    return kept ?? clear;
  }
  function read(): Promise<string | null> {
    const text = (known ??= open());
    text.catch(() => {
      if (known === text) known = undefined;
    });
    return text;
  }
  async function write(text: string): Promise<void> {
    await vault.write(text);
    known = Promise.resolve(text);
    await storage.remove(protectedKey);
  }
  async function remove(): Promise<void> {
    known = Promise.resolve(null);
    await Promise.all([vault.remove(), storage.remove(protectedKey)]);
  }

  return {
    ...storage,
    get: (key) => (key === protectedKey ? read() : storage.get(key)),
    set: (key, text) => (key === protectedKey ? write(text) : storage.set(key, text)),
    remove: (key) => (key === protectedKey ? remove() : storage.remove(key)),
  };
}
