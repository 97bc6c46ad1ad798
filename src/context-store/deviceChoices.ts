import { storage } from '@/platform/storage';
import { flushScheduledSaves } from '@/store/scheduleSave';
import { parseSavedRecord } from '@/store/savedRecords';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import type { UserChoices } from '@/store/types';
import { fallbackTo } from '@/utils/caughtErrors';
import { getAllDeckRatings } from './deckRatings';
import { waitForRestoredState } from './restoreAppState';
import { STORAGE_KEYS } from './storageKeys';

const SAVED_LISTS = [
  ['selectedLanguages', STORAGE_KEYS.APP_STATE_LANGUAGES],
  ['selectedProviders', STORAGE_KEYS.APP_STATE_OTT_PROVIDERS],
  ['selectedGenres', STORAGE_KEYS.APP_STATE_ONBOARDGENRES],
  ['selectedCasts', STORAGE_KEYS.APP_STATE_ONBOARDCASTS],
  ['selectedCrews', STORAGE_KEYS.APP_STATE_ONBOARDCREWS],
] as const;

/**
 * Returns the user's choices and ratings on this phone. Choices that the store lacks are read from the device, because
 * startup may have failed to load them.
 */
export async function getDeviceChoices(): Promise<UserChoices> {
  await waitForRestoredState();
  const preferences = getOnboardingData(store.getState());
  const choices = {
    selectedLanguages: preferences.languages.selectedLanguages,
    selectedProviders: preferences.ottProviders.selectedProviders,
    selectedGenres: preferences.onboardGenres.selectedGenres,
    selectedCasts: preferences.onboardCasts.selectedCasts,
    selectedCrews: preferences.onboardCrews.selectedCrews,
  };
  // Choices from a recent sign-in may not have been written yet.
  flushScheduledSaves();
  const savedTexts = new Map(await storage.getMany(SAVED_LISTS.map(([, key]) => key)).catch(fallbackTo([])));
  for (const [list, key] of SAVED_LISTS) {
    if (choices[list].length > 0) continue;
    const savedList = (parseSavedRecord(key, savedTexts.get(key)) as Record<string, unknown> | undefined)?.[
      list
    ];
    Object.assign(choices, { [list]: Array.isArray(savedList) ? savedList : [] });
  }
  return { ...choices, ...(await getAllDeckRatings()) };
}
