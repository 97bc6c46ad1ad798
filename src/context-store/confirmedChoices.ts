import { storage } from '@/platform/storage';
import { writeWaiting } from '@/store/keepOnDevice';
import { readKept } from '@/store/keptRecords';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import type { Choices } from '@/store/types';
import { otherwise } from '@/utils/caught';
import { allRatings } from './deckRatings';
import { appStateRestored } from './restoreAppState';
import { STORAGE_KEYS } from './storageKeys';

const KEPT = [
  ['selectedLanguages', STORAGE_KEYS.APP_STATE_LANGUAGES],
  ['selectedProviders', STORAGE_KEYS.APP_STATE_OTT_PROVIDERS],
  ['selectedGenres', STORAGE_KEYS.APP_STATE_ONBOARDGENRES],
  ['selectedCasts', STORAGE_KEYS.APP_STATE_ONBOARDCASTS],
  ['selectedCrews', STORAGE_KEYS.APP_STATE_ONBOARDCREWS],
] as const;

/**
 * Returns the user's choices on this phone. Reads those that the store lacks from the device, in case they couldn't be
 * read at the start.
 */
export async function confirmedChoices(): Promise<Choices> {
  await appStateRestored();
  const lists = getOnboardingData(store.getState());
  const chosen = {
    selectedLanguages: lists.languages.selectedLanguages,
    selectedProviders: lists.ottProviders.selectedProviders,
    selectedGenres: lists.onboardGenres.selectedGenres,
    selectedCasts: lists.onboardCasts.selectedCasts,
    selectedCrews: lists.onboardCrews.selectedCrews,
  };
  // Choices from a recent sign-in may still be waiting to replace the old ones.
  writeWaiting();
  const texts = new Map(await storage.getMany(KEPT.map(([, key]) => key)).catch(otherwise([])));
  for (const [list, key] of KEPT) {
    if (chosen[list].length > 0) continue;
    const kept = (readKept(key, texts.get(key)) as Record<string, unknown> | undefined)?.[list];
    Object.assign(chosen, { [list]: Array.isArray(kept) ? kept : [] });
  }
  return { ...chosen, ...(await allRatings()) };
}
