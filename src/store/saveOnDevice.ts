import { storage } from '@/platform/storage';
import { logIfBug } from '@/utils/caughtErrors';

/** Saves texts on the device. Doesn't reject if saving fails. The next launch then finds the old texts or none. */
export const saveOnDevice = (pairs: readonly (readonly [key: string, text: string])[]): Promise<void> =>
  storage.setMany(pairs).catch(logIfBug);
