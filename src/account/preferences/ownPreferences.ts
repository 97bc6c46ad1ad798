import { refusalStatus } from '@/api/plainRequest';
import { corvidApi } from '@/api/corvidApi';
import type { StoredPreferences } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { confirmedChoices, preferencesToSave } from '@/context-store/preferencesToSave';
import { appStateRestored } from '@/context-store/restoreAppState';
import {
  HAS_NON_ONBOARDED_USER_STORAGE_KEY,
  HAS_ONBOARDED_STORAGE_KEY,
  PREFERENCES_READ_STORAGE_KEY as KEY,
} from '@/context-store/storageKeys';
import { storage } from '@/platform/storage';
import { isUnread, keepOnDevice } from '@/store/keepOnDevice';
import { readKept } from '@/store/keptRecords';
import { choicesIn } from '@/store/shared/pickers';
import { getUserPreferencesParams, type UserPreferencesRequest } from '@/store/shared/requestParams';
import { storeTexts } from '@/store/storeTexts';
import { tryAgain } from '@/utils/tryAgain';
import { isSignedIn, signedInUserId } from '../currentUser';
import { askedOnce, ownAnswer } from '../ownAnswer';
import { loadPeople } from './optionLists';

// An account's preferences are saved all at once. Whoever saved them without having read them would put what this phone
// happens to hold in their place. Another device can change them, so they are read again from time to time.

type Reading = {
  /** Whose preferences this phone has read. */
  userId?: string;
  /** How the server had them last. If it had none, what this phone held then. */
  text?: string;
  /** A choice has been confirmed that the server may have missed. */
  isUnsent?: boolean;
};
let lastReading: Reading | undefined;

async function keptReading(): Promise<Reading> {
  await appStateRestored();
  if (isUnread(KEY)) return {};
  return (
    (readKept(KEY, await tryAgain(() => storage.get(KEY)).catch(() => null)) as Reading | undefined) ?? {}
  );
}

function noteReading(reading: Reading): void {
  lastReading = reading;
  // Written together with the preferences themselves: one without the other would be worse than neither.
  keepOnDevice(KEY, () => JSON.stringify(reading));
}

/** The same text for the same preferences, in whatever order the server lists them. */
const textOf = (preferences: UserPreferencesRequest) =>
  JSON.stringify(preferences, (_key, value: unknown) =>
    typeof value === 'string' ? value.split(',').sort().join() : value,
  );

/** Whether this phone has chosen something that has not reached the server. */
const hasUnsavedChoice = async () => textOf(await preferencesToSave()) !== lastReading?.text;

/** Later than that, another device may have changed the preferences. */
const FRESH_FOR = 60_000;
let readAt = 0;

/** The next sign-in brings the preferences anew. */
export function forgetPreferencesRead(): void {
  hasBroughtAny = false;
  noteReading({});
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

/** Takes over what the server has, and answers whether it could be asked. */
async function read(userId: string, isFirst: boolean): Promise<boolean> {
  const answer = await ownAnswer(corvidApi.getUserOnboardingPreferences(userId));
  if (!answer || signedInUserId() !== userId) return false;
  const { data, syserror } = answer;
  // A server that knows of no preferences may say so with this status.
  if (!data && refusalStatus(syserror) !== 404) return false;

  const stored = data?.data.data?.[0];
  if (!stored || !saysAnything(stored)) {
    const held = isFirst && textOf(await preferencesToSave());
    if (signedInUserId() !== userId) return false;
    if (held) noteReading({ userId, text: held });
    return true;
  }
  await appStateRestored();
  const whole = await completed(stored);
  const text = textOf(getUserPreferencesParams(choicesIn(whole)));
  // Most times nothing has changed. Somebody can also have chosen something since the question.
  const isSettled = !isFirst && (text === lastReading?.text || (await hasUnsavedChoice()));
  if (signedInUserId() !== userId) return false;
  if (isSettled) return true;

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
  noteReading({ userId, text });
  return true;
}

/**
 * Whether the stored preferences of whoever is signed in have been read; those that are missing are asked for. Whatever
 * saves preferences waits for it. A guest's are nowhere else.
 */
export const ownPreferences = askedOnce(async (): Promise<boolean> => {
  const userId = signedInUserId();
  if (!userId) return true;
  const kept = lastReading ?? (await keptReading());
  // Somebody can have signed in or out meanwhile.
  lastReading ??= kept;
  const isFirst = lastReading.userId !== userId;
  const isFresh = Date.now() - readAt < FRESH_FOR;
  if (!isFirst && (isFresh || (await hasUnsavedChoice()))) return true;
  const isRead = await read(userId, isFirst);
  if (isRead) readAt = Date.now();
  return isRead || (!isFirst && signedInUserId() === userId);
});

/** Brings what another device has changed meanwhile, or sends again what the server has missed. */
export async function refreshPreferences(): Promise<void> {
  readAt = 0;
  if ((await ownPreferences()) && lastReading?.isUnsent) await savePreferences();
}

let lastSending: Promise<void> = Promise.resolve();

/**
 * Sends all that somebody has chosen, and notes that the server has it. Each request waits for the one before: a slower
 * one would bring back what they have changed since.
 */
export function sendPreferences(
  send: (preferences: UserPreferencesRequest) => Promise<{ data?: unknown }>,
): Promise<void> {
  const userId = signedInUserId();
  const sendNow = async () => {
    const preferences = await preferencesToSave();
    if (signedInUserId() !== userId) return;
    const before = lastReading;
    const answer = await ownAnswer(send(preferences));
    // Somebody can have confirmed another choice since, which the server may miss.
    if (userId && answer?.data && lastReading === before) noteReading({ userId, text: textOf(preferences) });
  };
  lastSending = lastSending.then(sendNow).catch(() => {});
  return lastSending;
}

/** Tells the server of a signed-in person all that they have chosen. */
export async function savePreferences(): Promise<void> {
  if (!isSignedIn() || !(await ownPreferences())) return;
  noteReading({ ...lastReading, isUnsent: true });
  await sendPreferences(corvidApi.captureLoggedUserPreferences);
}
