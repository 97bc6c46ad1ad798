import { storage } from '@/platform/storage';
import { writeWaiting } from '@/store/keepOnDevice';
import { readKept } from '@/store/keptRecords';
import { getOnboardingData } from '@/store/selectors';
import { getUserPreferencesParams, type UserPreferencesRequest } from '@/store/shared/requestParams';
import { store } from '@/store/store';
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
 * What the person has chosen, kind by kind. Where the start could not read a choice that the device keeps, it is read
 * now.
 */
export async function confirmedChoices() {
  await appStateRestored();
  const { languages, ottProviders, onboardGenres, onboardCasts, onboardCrews } = getOnboardingData(
    store.getState(),
  );
  const chosen = { ...languages, ...ottProviders, ...onboardGenres, ...onboardCasts, ...onboardCrews };
  // What a sign-in has brought a moment ago counts, and not what it has replaced.
  writeWaiting();
  const texts = new Map(await storage.getMany(KEPT.map(([, key]) => key)).catch(() => []));
  for (const [list, key] of KEPT) {
    if (chosen[list].length > 0) continue;
    const kept = (readKept(key, texts.get(key)) as Record<string, unknown> | undefined)?.[list];
    Object.assign(chosen, { [list]: Array.isArray(kept) ? kept : [] });
  }
  return { ...chosen, ...(await allRatings()) };
}

/** The person's preferences as the server is to keep them. */
export const preferencesToSave = async (): Promise<UserPreferencesRequest> =>
  getUserPreferencesParams(await confirmedChoices());
