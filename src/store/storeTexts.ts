import { storage } from '@/platform/storage';
import { noteCaught } from '@/utils/caught';

/** Stores texts on the device. If that fails, they are missing at the next start, but nothing else happens. */
export const storeTexts = (pairs: readonly (readonly [key: string, text: string])[]): Promise<void> =>
  storage.setMany(pairs).catch(noteCaught);
