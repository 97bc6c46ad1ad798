import { storage } from '@/platform/storage';
import { logIfBug } from '@/utils/caughtErrors';

/** Stores texts on the device. If that fails, they are missing at the next start, but nothing else happens. */
export const saveOnDevice = (pairs: readonly (readonly [key: string, text: string])[]): Promise<void> =>
  storage.setMany(pairs).catch(logIfBug);
