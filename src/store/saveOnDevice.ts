import { storage } from '@/platform/storage';
import { logIfBug } from '@/utils/caughtErrors';

/** Saves entries on the device. Never rejects: if saving fails, the next launch finds the old entries or none. */
export const saveOnDevice = (entries: readonly (readonly [key: string, text: string])[]): Promise<void> =>
  storage.setMany(entries).catch(logIfBug);
