import { noteCaught } from '@/utils/caught';
import type { DeviceStorage } from './deviceStorage';
import { inOrder } from './inOrder';

/** One text in the phone's protected store. */
type Vault = {
  read(): Promise<string | null>;
  write(text: string): Promise<void>;
  remove(): Promise<void>;
};

/**
 * Puts one key of the storage into the phone's protected store. What an older release kept in the clear moves there
 * with the first reading.
 */
export function withProtectedText(storage: DeviceStorage, protectedKey: string, vault: Vault): DeviceStorage {
  // A sign-out must not be overtaken by the sign-in before it.
  const next = inOrder();
  // Opening the vault takes a while, and every request asks for the text.
  let known: string | null | undefined;

  async function open(): Promise<string | null> {
    const [kept, clear] = await Promise.all([vault.read(), storage.get(protectedKey)]);
    if (clear === null) return kept;
    if (kept === null) await vault.write(clear).then(removeClearText, noteCaught);
    else await removeClearText();
    return kept ?? clear;
  }
  // What cannot be removed or moved stays where it is until another start.
  const removeClearText = () => storage.remove(protectedKey).catch(noteCaught);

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
