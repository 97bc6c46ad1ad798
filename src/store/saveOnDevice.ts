import { storage } from '@/platform/storage';
import { logIfBug } from '@/utils/caughtErrors';

/** Saves text on the device. If that fails, the text is missing at the next launch, but nothing else happens. */
export const saveOnDevice = (pairs: readonly (readonly [key: string, text: string])[]): Promise<void> =>
  storage.setMany(pairs).catch(logIfBug);
