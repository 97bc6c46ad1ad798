import type { TitleRecord } from '@/constants/records';
import { storage } from '@/platform/storage';
import { readKept } from '@/store/keptRecords';
import { getOnboardingData } from '@/store/selectors';
import { getUserPreferencesParams, type UserPreferencesRequest } from '@/store/shared/requestParams';
import { store } from '@/store/store';
import { appStateRestored } from './restoreAppState';
import { STORAGE_KEYS } from './storageKeys';

const KEPT = [
  ['selectedLanguages', STORAGE_KEYS.APP_STATE_LANGUAGES],
  ['selectedProviders', STORAGE_KEYS.APP_STATE_OTT_PROVIDERS],
  ['selectedGenres', STORAGE_KEYS.APP_STATE_ONBOARDGENRES],
  ['selectedCasts', STORAGE_KEYS.APP_STATE_ONBOARDCASTS],
  ['selectedCrews', STORAGE_KEYS.APP_STATE_ONBOARDCREWS],
  ['likedMoviesOrShows', STORAGE_KEYS.APP_STATE_ONBOARDINGMOVIES],
  ['dislikedMoviesOrShows', STORAGE_KEYS.APP_STATE_ONBOARDINGMOVIES],
] as const;

/**
 * The person's preferences as the server is to keep them. A picker that was opened and left again has emptied its
 * list in the stores; the server then hears the last choice that the person confirmed, which the device keeps.
 */
export async function preferencesToSave(): Promise<UserPreferencesRequest> {
  await appStateRestored();
  const { languages, ottProviders, onboardGenres, onboardCasts, onboardCrews, onboardingMovies } =
    getOnboardingData(store.getState());
  const chosen = {
    ...languages,
    ...ottProviders,
    ...onboardGenres,
    ...onboardCasts,
    ...onboardCrews,
    ...onboardingMovies,
  };
  const texts = new Map(await storage.getMany(KEPT.map(([, key]) => key)).catch(() => []));
  for (const [list, key] of KEPT) {
    const kept = (readKept(key, texts.get(key)) as Record<string, TitleRecord[]> | undefined)?.[list];
    if (chosen[list].length === 0 && Array.isArray(kept)) Object.assign(chosen, { [list]: kept });
  }
  return getUserPreferencesParams(chosen);
}
