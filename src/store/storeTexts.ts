import { storage } from '@/platform/storage';
import { noteCaught } from '@/utils/caught';

/** Keeps texts on the device. A device that cannot keep them loses them at the next start, and nothing else. */
export const storeTexts = (pairs: readonly (readonly [key: string, text: string])[]): Promise<void> =>
  storage.setMany(pairs).catch(noteCaught);
