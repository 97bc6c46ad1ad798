import { languageRecord } from '@/constants/records';
import { listOf } from '@/constants/shapes';
import { storage } from '@/platform/storage';
import type { LanguageOption } from '@/store/types';
import { noteCaught } from '@/utils/caught';

/** The languages that were found for the region, as the device remembers them: a list, or English as a bare record. */
export async function rememberedLanguages(): Promise<LanguageOption[]> {
  try {
    const kept: unknown = JSON.parse((await storage.get('regionalLanguages')) ?? '[]');
    return listOf(languageRecord)([kept].flat()) ?? [];
  } catch (error) {
    noteCaught(error);
    return [];
  }
}
