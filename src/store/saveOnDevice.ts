import { storage } from '@/platform/storage';
import { logIfBug } from '@/utils/caughtErrors';

/** Saves texts on the device. Never rejects. If saving fails, the next launch finds the old texts or none. */
export const saveOnDevice = (pairs: readonly (readonly [key: string, text: string])[]): Promise<void> =>
  storage.setMany(pairs).catch(logIfBug);
