import { languageRecord } from '@/constants/records';
import { listOf } from '@/constants/shapes';
import { storage } from '@/platform/storage';
import type { LanguageOption } from '@/store/types';
import { logIfBug } from '@/utils/caughtErrors';

/** Returns the languages found for the region. They are stored as a list or, for English, as a single record. */
export async function rememberedLanguages(): Promise<LanguageOption[]> {
  try {
    const kept: unknown = JSON.parse((await storage.get('regionalLanguages')) ?? '[]');
    return listOf(languageRecord)([kept].flat()) ?? [];
  } catch (error) {
    logIfBug(error);
    return [];
  }
}
