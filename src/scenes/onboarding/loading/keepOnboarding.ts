import { noteRatings, savePreferences } from '@/account/preferences/ownPreferences';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { deckToKeep } from '@/context-store/deckRatings';
import { confirmedChoices } from '@/context-store/confirmedChoices';
import {
  HAS_NON_ONBOARDED_USER_STORAGE_KEY,
  HAS_ONBOARDED_STORAGE_KEY,
  STORAGE_KEYS,
} from '@/context-store/storageKeys';
import { storage } from '@/platform/storage';
import { keptOwnTitles } from '@/store/keptTitles';
import { getOnboardingData, getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { storeTexts } from '@/store/storeTexts';
import { otherwise } from '@/utils/caught';

export const readText = (key: string) => storage.get(key).catch(otherwise(null));

export async function reportCompletion(): Promise<void> {
  const [isSkip, pageName] = await Promise.all([readText('isSkip'), readText('onboardingpagename')]);
  if (isSkip !== 'false') return;
  const name = 'onboarding_complete';
  const params = { eventAction: pageName ?? undefined };
  analyticsTracker.track(name, params);
  analyticsTracker.trackAppsFlyerEvents(name, params);
}

/**
 * Completes the onboarding. Saves the choices on this phone and, for signed-in users, on the server, unless they have
 * just come `fromServer`.
 */
export async function keepOnboarding(fromServer: boolean, wasOnboarded: boolean): Promise<void> {
  if (!fromServer) {
    await noteRatings();
    await savePreferences();
  }
  const { onboardUser } = contextStore.getState();
  actionDispatch('UPDATE_ONBOARD_USER_STATE', false);

  const chosen = await confirmedChoices();
  const state = store.getState();
  const { languages, ottProviders, onboardGenres, onboardCasts, onboardCrews } = getOnboardingData(state);
  const { selectedLanguages, selectedProviders, selectedGenres, selectedCasts, selectedCrews } = chosen;
  const records = {
    [STORAGE_KEYS.APP_STATE_LANGUAGES]: { ...languages, selectedLanguages },
    [STORAGE_KEYS.APP_STATE_OTT_PROVIDERS]: { ...ottProviders, selectedProviders },
    [STORAGE_KEYS.APP_STATE_ONBOARDINGMOVIES]: deckToKeep(chosen),
    [STORAGE_KEYS.APP_STATE_ONBOARDCASTS]: { ...onboardCasts, selectedCasts },
    [STORAGE_KEYS.APP_STATE_ONBOARDCREWS]: { ...onboardCrews, selectedCrews },
    [STORAGE_KEYS.APP_STATE_ONBOARDGENRES]: { ...onboardGenres, selectedGenres },
    [STORAGE_KEYS.APP_STATE_USER_PROFILE]: keptOwnTitles(getUserData(state)),
    [STORAGE_KEYS.APP_STATE_ONBOARD_USER]: onboardUser,
  };
  await storeTexts([
    ...Object.entries(records).map(([key, record]) => [key, JSON.stringify(record)] as const),
    [HAS_ONBOARDED_STORAGE_KEY, 'true'],
    [HAS_NON_ONBOARDED_USER_STORAGE_KEY, String(!wasOnboarded)],
  ]);
}
