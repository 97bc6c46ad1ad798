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
 * What this phone holds of somebody's choices, kind by kind. Where the start could not read a choice that the device keeps, it is read
 * now.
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
  // What a sign-in has brought a moment ago counts, and not what it has replaced.
  writeWaiting();
  const texts = new Map(await storage.getMany(KEPT.map(([, key]) => key)).catch(otherwise([])));
  for (const [list, key] of KEPT) {
    if (chosen[list].length > 0) continue;
    const kept = (readKept(key, texts.get(key)) as Record<string, unknown> | undefined)?.[list];
    Object.assign(chosen, { [list]: Array.isArray(kept) ? kept : [] });
  }
  return { ...chosen, ...(await allRatings()) };
}
