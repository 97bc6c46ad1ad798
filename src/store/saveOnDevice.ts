import { storage } from '@/platform/storage';
import { logIfBug } from '@/utils/caughtErrors';

/** Saves text on the device. If that fails, the next launch finds the old text or none, but nothing else happens. */
export const saveOnDevice = (pairs: readonly (readonly [key: string, text: string])[]): Promise<void> =>
  storage.setMany(pairs).catch(logIfBug);
