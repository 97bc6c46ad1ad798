import { refusalStatus } from '@/api/plainRequest';
import { corvidApi } from '@/api/corvidApi';
import type { StoredPreferences } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { confirmedChoices } from '@/context-store/preferencesToSave';
import { appStateRestored } from '@/context-store/restoreAppState';
import {
  HAS_NON_ONBOARDED_USER_STORAGE_KEY,
  HAS_ONBOARDED_STORAGE_KEY,
  PREFERENCES_READ_STORAGE_KEY as KEY,
} from '@/context-store/storageKeys';
import { storage } from '@/platform/storage';
import { isUnread, keepOnDevice } from '@/store/keepOnDevice';
import { storeTexts } from '@/store/storeTexts';
import { tryAgain } from '@/utils/tryAgain';
import { signedInUserId } from '../currentUser';
import { askedOnce, ownAnswer } from '../ownAnswer';
import { loadPeople } from './optionLists';

// An account's preferences are saved all at once. Whoever saved them without having read them would put what this phone
// happens to hold in their place.

/** Whose stored preferences this phone has taken over. */
let readFor: string | undefined;

async function keptMark(): Promise<string> {
  await appStateRestored();
  if (isUnread(KEY)) return '';
  return (await tryAgain(() => storage.get(KEY)).catch(() => null)) ?? '';
}

async function isRead(userId: string): Promise<boolean> {
  readFor ??= await keptMark();
  return readFor === userId;
}

function noteRead(userId: string): void {
  readFor = userId;
  // Written together with the preferences themselves: one without the other would be worse than neither.
  keepOnDevice(KEY, () => userId);
}

/** The next sign-in brings the preferences anew. */
export function forgetPreferencesRead(): void {
  hasBroughtAny = false;
  noteRead('');
}

let hasBroughtAny = false;
/** Whether this sign-in has brought what the person has chosen before. Ask when the preferences have been read. */
export const hasStoredPreferences = (): boolean => hasBroughtAny;

/** Fills in what an incomplete record does not say. A whole one has languages, and may say that there is nothing else. */
async function completed(stored: StoredPreferences): Promise<StoredPreferences> {
  if (stored.language_pref?.length) return stored;
  const chosen = await confirmedChoices();
  const either = <Option>(own: Option[] | undefined, before: Option[]) => (own?.length ? own : before);
  const { movie_likes = [], show_likes = [], movie_dislikes = [], show_dislikes = [] } = stored;
  return {
    language_pref: chosen.selectedLanguages,
    provider_pref: either(stored.provider_pref, chosen.selectedProviders),
    genre_pref: either(stored.genre_pref, chosen.selectedGenres),
    cast_pref: either(stored.cast_pref, chosen.selectedCasts),
    crew_pref: either(stored.crew_pref, chosen.selectedCrews),
    movie_likes: either([...movie_likes, ...show_likes], chosen.likedMoviesOrShows),
    movie_dislikes: either([...movie_dislikes, ...show_dislikes], chosen.dislikedMoviesOrShows),
  } as StoredPreferences;
}

const saysAnything = ({ isOnboarded: _flag, ...lists }: StoredPreferences) =>
  Object.values(lists).some((list) => list?.length);

async function read(userId: string): Promise<boolean> {
  const answer = await ownAnswer(corvidApi.getUserOnboardingPreferences(userId));
  if (!answer || signedInUserId() !== userId) return false;
  const { data, syserror } = answer;
  // A server that knows of no preferences may say so with this status.
  if (!data && refusalStatus(syserror) !== 404) return false;

  const stored = data?.data.data?.[0];
  if (stored && saysAnything(stored)) {
    await appStateRestored();
    const whole = await completed(stored);
    if (signedInUserId() !== userId) return false;
    void storeTexts([
      [HAS_NON_ONBOARDED_USER_STORAGE_KEY, 'false'],
      [HAS_ONBOARDED_STORAGE_KEY, 'true'],
      ['isOnboarded', 'true'],
    ]);
    actionDispatch('UPDATE_ONBOARD_USER_STATE', false);
    void loadPeople('onboardCasts', whole.language_pref);
    void loadPeople('onboardCrews', whole.language_pref);
    dispatchBoth('SYNC_USER_PREFERENCES', whole);
    hasBroughtAny = true;
  }
  noteRead(userId);
  return true;
}

/**
 * Whether the stored preferences of whoever is signed in have been read; those that are missing are asked for. Whatever
 * saves preferences waits for it. A guest's are nowhere else.
 */
export const ownPreferences = askedOnce(async (): Promise<boolean> => {
  const userId = signedInUserId();
  return !userId || (await isRead(userId)) || read(userId);
});
