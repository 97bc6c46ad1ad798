import type { TitleRecord } from '@/constants/records';
import { storage } from '@/platform/storage';
import { readKept } from '@/store/keptRecords';
import { getOnboardingData } from '@/store/selectors';
import { getUserPreferencesParams, type UserPreferencesRequest } from '@/store/shared/requestParams';
import { store } from '@/store/store';
import { titleId } from '@/utils/titleFacts';
import { appStateRestored } from './restoreAppState';
import { STORAGE_KEYS } from './storageKeys';

const KEPT = [
  ['selectedLanguages', STORAGE_KEYS.APP_STATE_LANGUAGES],
  ['selectedProviders', STORAGE_KEYS.APP_STATE_OTT_PROVIDERS],
  ['selectedGenres', STORAGE_KEYS.APP_STATE_ONBOARDGENRES],
  ['selectedCasts', STORAGE_KEYS.APP_STATE_ONBOARDCASTS],
  ['selectedCrews', STORAGE_KEYS.APP_STATE_ONBOARDCREWS],
] as const;
const { APP_STATE_ONBOARDINGMOVIES: RATED } = STORAGE_KEYS;

/**
 * What the person has chosen, kind by kind. A picker that was opened and left again has emptied its list in the
 * stores; in its place stands the last choice that the person confirmed, which the device keeps. The titles rated in
 * this run come after those of earlier ones.
 */
export async function confirmedChoices() {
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
  const texts = new Map(await storage.getMany([...KEPT.map(([, key]) => key), RATED]).catch(() => []));
  const keptList = (key: string, list: string) => {
    const kept = (readKept(key, texts.get(key)) as Record<string, unknown> | undefined)?.[list];
    return Array.isArray(kept) ? kept : [];
  };
  for (const [list, key] of KEPT) {
    if (chosen[list].length === 0) Object.assign(chosen, { [list]: keptList(key, list) });
  }
  const { likedMoviesOrShows: liked, dislikedMoviesOrShows: disliked } = chosen;
  const ratedNow = new Set([...liked, ...disliked].map(titleId));
  const ratedBefore = (list: string): TitleRecord[] =>
    keptList(RATED, list).filter((title) => !ratedNow.has(titleId(title)));
  chosen.likedMoviesOrShows = [...ratedBefore('likedMoviesOrShows'), ...liked];
  chosen.dislikedMoviesOrShows = [...ratedBefore('dislikedMoviesOrShows'), ...disliked];
  return chosen;
}

/** The person's preferences as the server is to keep them. */
export const preferencesToSave = async (): Promise<UserPreferencesRequest> =>
  getUserPreferencesParams(await confirmedChoices());
