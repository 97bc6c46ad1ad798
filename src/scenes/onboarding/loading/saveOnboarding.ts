import { queueDeckRatings, savePreferences } from '@/account/preferences/userPreferences';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { createDeckRecord } from '@/context-store/deckRatings';
import { getDeviceChoices } from '@/context-store/deviceChoices';
import {
  HAS_NON_ONBOARDED_USER_STORAGE_KEY,
  HAS_ONBOARDED_STORAGE_KEY,
  STORAGE_KEYS,
} from '@/context-store/storageKeys';
import { storage } from '@/platform/storage';
import { toSavedProfile } from '@/store/savedTitles';
import { getOnboardingData, getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { saveOnDevice } from '@/store/saveOnDevice';
import { fallbackTo } from '@/utils/caughtErrors';

export const readSavedText = (key: string) => storage.get(key).catch(fallbackTo(null));

export async function reportOnboardingCompletion(): Promise<void> {
  const [skipFlag, pageName] = await Promise.all([
    readSavedText('isSkip'),
    readSavedText('onboardingpagename'),
  ]);
  if (skipFlag !== 'false') return;
  const eventName = 'onboarding_complete';
  const params = { eventAction: pageName ?? undefined };
  analyticsTracker.track(eventName, params);
  analyticsTracker.trackAppsFlyerEvents(eventName, params);
}

type SaveOnboardingOptions = {
  areChoicesFromServer: boolean;
  /** Whether the phone had an `isOnboarded` entry, with any value. */
  hadOnboardedEntry: boolean;
};

/**
 * Completes onboarding by saving the user's choices on this phone. If the user is signed in, also sends the choices to
 * the server, unless they came from there.
 */
export async function saveOnboarding({
  areChoicesFromServer,
  hadOnboardedEntry,
}: SaveOnboardingOptions): Promise<void> {
  if (!areChoicesFromServer) {
    await queueDeckRatings();
    await savePreferences();
  }
  const { onboardUser } = contextStore.getState();
  actionDispatch('UPDATE_ONBOARD_USER_STATE', false);

  const deviceChoices = await getDeviceChoices();
  const state = store.getState();
  const { languages, ottProviders, onboardGenres, onboardCasts, onboardCrews } = getOnboardingData(state);
  const { selectedLanguages, selectedProviders, selectedGenres, selectedCasts, selectedCrews } =
    deviceChoices;
  const records = {
    [STORAGE_KEYS.APP_STATE_LANGUAGES]: { ...languages, selectedLanguages },
    [STORAGE_KEYS.APP_STATE_OTT_PROVIDERS]: { ...ottProviders, selectedProviders },
    [STORAGE_KEYS.APP_STATE_ONBOARDINGMOVIES]: createDeckRecord(deviceChoices),
    [STORAGE_KEYS.APP_STATE_ONBOARDCASTS]: { ...onboardCasts, selectedCasts },
    [STORAGE_KEYS.APP_STATE_ONBOARDCREWS]: { ...onboardCrews, selectedCrews },
    [STORAGE_KEYS.APP_STATE_ONBOARDGENRES]: { ...onboardGenres, selectedGenres },
    [STORAGE_KEYS.APP_STATE_USER_PROFILE]: toSavedProfile(getUserData(state)),
    [STORAGE_KEYS.APP_STATE_ONBOARD_USER]: onboardUser,
  };
  await saveOnDevice([
    ...Object.entries(records).map(([key, record]) => [key, JSON.stringify(record)] as const),
    [HAS_ONBOARDED_STORAGE_KEY, 'true'],
    [HAS_NON_ONBOARDED_USER_STORAGE_KEY, String(!hadOnboardedEntry)],
  ]);
}
