import { ASYNC_STORAGE_KEYS } from '@/constants/storageKeys';
import type { DeviceStorage } from './deviceStorage';

const canReload = (key: string) => key.startsWith(ASYNC_STORAGE_KEYS.HOME_WIDGETS);

/** On a full device, deletes what can be reloaded to make room for the user's own data. */
export function withCleanupWhenFull(storage: DeviceStorage): DeviceStorage {
  async function write(keys: string[], attempt: () => Promise<void>): Promise<void> {
    try {
      await attempt();
    } catch (reason) {
      const spare = keys.every(canReload) ? [] : (await storage.keys()).filter(canReload);
      if (spare.length === 0) throw reason;
      await Promise.all(spare.map(storage.remove));
      await attempt();
    }
  }
  return {
    ...storage,
    set: (key, text) => write([key], () => storage.set(key, text)),
    setMany: (pairs) =>
      write(
        pairs.map(([key]) => key),
        () => storage.setMany(pairs),
      ),
  };
}
