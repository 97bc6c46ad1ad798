import { languageRecord } from '@/constants/records';
import { listOf } from '@/constants/shapes';
import { storage } from '@/platform/storage';
import type { LanguageOption } from '@/store/types';
import { logIfBug } from '@/utils/caughtErrors';

/** Reads the region's default languages. They are saved as a list or, for English alone, as a single record. */
export async function readDefaultLanguages(): Promise<LanguageOption[]> {
  try {
    const saved: unknown = JSON.parse((await storage.get('regionalLanguages')) ?? '[]');
    return listOf(languageRecord)([saved].flat()) ?? [];
  } catch (error) {
    logIfBug(error);
    return [];
  }
}
