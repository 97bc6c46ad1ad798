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
  // Choices from a recent sign-in may not have been saved yet.
  flushScheduledSaves();
  const savedValues = new Map(await storage.getMany(SAVED_LISTS.map(([, key]) => key)).catch(fallbackTo([])));
  for (const [listName, key] of SAVED_LISTS) {
    if (choices[listName].length > 0) continue;
    const savedList = (parseSavedRecord(key, savedValues.get(key)) as Record<string, unknown> | undefined)?.[
      listName
    ];
    Object.assign(choices, { [listName]: Array.isArray(savedList) ? savedList : [] });
  }
  return { ...choices, ...(await getAllDeckRatings()) };
}
