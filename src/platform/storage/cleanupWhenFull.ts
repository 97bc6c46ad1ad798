import { ASYNC_STORAGE_KEYS } from '@/constants/storageKeys';
import type { DeviceStorage } from './deviceStorage';

const canReload = (key: string) => key.startsWith(ASYNC_STORAGE_KEYS.HOME_WIDGETS);

/**
 * If a write fails, the device may be full. So this deletes entries that can be reloaded, to make room for the user's
 * own data, and tries again.
 */
export function withCleanupWhenFull(storage: DeviceStorage): DeviceStorage {
  async function writeWithCleanup(keys: string[], tryToWrite: () => Promise<void>): Promise<void> {
    try {
      await tryToWrite();
    } catch (error) {
      const reloadableKeys = keys.every(canReload) ? [] : (await storage.keys()).filter(canReload);
      if (reloadableKeys.length === 0) throw error;
      await Promise.all(reloadableKeys.map(storage.remove));
      await tryToWrite();
    }
  }
  return {
    ...storage,
    set: (key, text) => writeWithCleanup([key], () => storage.set(key, text)),
    setMany: (pairs) =>
      writeWithCleanup(
        pairs.map(([key]) => key),
        () => storage.setMany(pairs),
      ),
  };
}
