import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { authStorage, createSameUserCheck } from '@/api/authStorage';
import { corvidApi } from '@/api/corvidApi';
import { AMBIGUOUS_REFUSAL } from '@/api/effectiveStatus';
import type { StoredUserPreferences } from '@/constants/records';
import { getDeviceChoices } from '@/context-store/deviceChoices';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { getAllDeckRatings } from '@/context-store/deckRatings';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { waitForRestoredState } from '@/context-store/restoreAppState';
import { HAS_NON_ONBOARDED_USER_STORAGE_KEY, HAS_ONBOARDED_STORAGE_KEY } from '@/context-store/storageKeys';
import type { ChoiceSyncState } from '@/context-store/types';
import { deviceInfo } from '@/platform/deviceInfo';
import { toSavedTitles } from '@/store/savedTitles';
import { getOnboardingData } from '@/store/selectors';
import { getUserPreferencesParams, type UserPreferencesRequest } from '@/store/shared/requestParams';
import { store } from '@/store/store';
import { saveOnDevice } from '@/store/saveOnDevice';
import type { UserChoices } from '@/store/types';
import { logIfBug } from '@/utils/caughtErrors';
import { isSignedIn, getSignedInUserId } from '../currentUser';
import { dedupeRequests, unlessUserChanged } from '../userRequests';
import { reportSignInAndCheckIfNew } from '../signInReport';
import { retryUnlessUserChanged } from '../retryUnlessUserChanged';
import { refreshPeople } from './optionLists';
import { mergeChoices, withoutKinds } from './mergeChoices';
import { readDefaultLanguages } from './readDefaultLanguages';

// Preferences are the choices that the server stores. Each save replaces all of an account's preferences, including
// those saved by other devices. So before each save, the app loads the latest preferences, and applies the choices
// confirmed on this phone.

const getChoiceSyncState = () => contextStore.getState().choiceNotes;
const updateChoiceSyncState = (changes: Partial<ChoiceSyncState>) =>
  actionDispatch('UPDATE_CHOICE_NOTES', changes);

/**
 * The current user's key in `choiceNotes`, or "" for a guest. It's a hash, so that no user ID stays on the phone after
 * a sign-out.
 */
function getCurrentUserKey(): string {
  const userId = getSignedInUserId();
  return userId && bytesToHex(sha256(utf8ToBytes(userId))).slice(0, 16);
}
const getUnsentChoices = (userKey: string): Partial<UserChoices> =>
  getChoiceSyncState().unsent[userKey] ?? {};

let localChoiceCount = 0;
/** How many choices the user has confirmed on this phone since the app started. */
export const getLocalChoiceCount = (): number => localChoiceCount;

/** Queues a confirmed choice for the server. A guest's choice waits until they sign in. */
export function queueChoice(choice: Partial<UserChoices>): void {
  localChoiceCount += 1;
  const userKey = getCurrentUserKey();
  const unsent = { ...getUnsentChoices(userKey), ...choice };
  updateChoiceSyncState({ unsent: { ...getChoiceSyncState().unsent, [userKey]: unsent } });
}

export async function queueDeckRatings(): Promise<void> {
  const { likedMoviesOrShows: liked, dislikedMoviesOrShows: disliked } = await getAllDeckRatings();
  if (liked.length || disliked.length)
    queueChoice({
      likedMoviesOrShows: toSavedTitles(liked),
      dislikedMoviesOrShows: toSavedTitles(disliked),
    });
}

async function readMergedChoices(userKey: string, stored?: StoredUserPreferences) {
  const [deviceChoices, defaultLanguages] = await Promise.all([getDeviceChoices(), readDefaultLanguages()]);
  return {
    deviceChoices,
    ...mergeChoices({ userKey, stored, deviceChoices, syncState: getChoiceSyncState(), defaultLanguages }),
  };
}

/** Sorts each list, so that the order in which the server returns its entries doesn't matter. */
const getChoicesFingerprint = (choices: UserChoices) =>
  JSON.stringify(getUserPreferencesParams(choices), (_key, value: unknown) =>
    typeof value === 'string' ? value.split(',').sort().join() : value,
  );

const hasAnyPreference = ({ isOnboarded: _flag, ...lists }: StoredUserPreferences) =>
  Object.values(lists).some((list) => list?.length);

const applyChoices = (chosen: Partial<UserChoices>) =>
  dispatchBoth('SYNC_USER_PREFERENCES', {
    language_pref: chosen.selectedLanguages,
    provider_pref: chosen.selectedProviders,
    genre_pref: chosen.selectedGenres,
    cast_pref: chosen.selectedCasts,
    crew_pref: chosen.selectedCrews,
    movie_likes: chosen.likedMoviesOrShows,
    movie_dislikes: chosen.dislikedMoviesOrShows,
  } as StoredUserPreferences);

function applyChoicesAndRefreshPeople(chosen: UserChoices): void {
  void refreshPeople('onboardCasts', chosen.selectedLanguages);
  void refreshPeople('onboardCrews', chosen.selectedLanguages);
  applyChoices(chosen);
}

function markAsOnboarded(): void {
  void saveOnDevice([
    [HAS_NON_ONBOARDED_USER_STORAGE_KEY, 'false'],
    [HAS_ONBOARDED_STORAGE_KEY, 'true'],
    ['isOnboarded', 'true'],
  ]);
  actionDispatch('UPDATE_ONBOARD_USER_STATE', false);
}

/**
 * If the preferences were loaded longer ago than this, another device may have changed them, so the app reloads them
 * before it saves. But a save that immediately follows a load needs no reload.
 */
const MAX_PREFERENCES_AGE = 1000;

/** Loads the server's preferences, unless they have just been loaded. Returns whether this phone is up to date. */
const loadFromServer = dedupeRequests(async (): Promise<boolean> => {
  const userKey = getCurrentUserKey();
  if (!userKey) return true;
  await waitForRestoredState();
  const { holder: loadedUserKey, readAt: loadedAt } = getChoiceSyncState();
  if (loadedUserKey === userKey && Date.now() - loadedAt < MAX_PREFERENCES_AGE) return true;
  const response = await unlessUserChanged(corvidApi.getUserOnboardingPreferences(getSignedInUserId()));
  if (!response?.data) return false;
  // An `AMBIGUOUS_REFUSAL` may be a server error. Saving after it could overwrite all choices from other devices.
  const isUncertain = response.data.status === AMBIGUOUS_REFUSAL && loadedUserKey !== userKey;
  if (isUncertain && !(await reportSignInAndCheckIfNew())) return false;

  const stored = response.data.data.data?.[0] ?? {};
  const { deviceChoices, chosen, unsent } = await readMergedChoices(userKey, stored);
  if (getCurrentUserKey() !== userKey) return false;
  const isStored = hasAnyPreference(stored);
  // A guest's unsent choices have now moved to this account, unless it has its own.
  const { '': _guestChoices, ...accountChoices } = getChoiceSyncState().unsent;
  updateChoiceSyncState({
    holder: userKey,
    readAt: Date.now(),
    isStored,
    unsent: { ...accountChoices, [userKey]: unsent },
  });
  // Usually, nothing has changed, and applying the same choices again would only make the tabs reload.
  const hasChanged = getChoicesFingerprint(chosen) !== getChoicesFingerprint(deviceChoices);
  if (isStored && (hasChanged || loadedUserKey !== userKey)) markAsOnboarded();
  if (hasChanged) applyChoicesAndRefreshPeople(chosen);
  return true;
});

/** Whether this phone has the current user's preferences. Always true for guests, who have no account. */
export const arePreferencesLoaded = (): boolean =>
  !isSignedIn() || getChoiceSyncState().holder === getCurrentUserKey();

/** Loads the user's preferences. Returns whether this phone has them, even if only from an earlier load. */
export async function loadPreferences(): Promise<boolean> {
  const userKey = getCurrentUserKey();
  return (
    (await loadFromServer()) || (getChoiceSyncState().holder === userKey && getCurrentUserKey() === userKey)
  );
}

/**
 * When the user signs out, removes their choices from the screens, except for languages and services. Call this before
 * the store marks the user as signed out.
 */
export function clearChoices(): void {
  const userKey = getCurrentUserKey();
  const { languages, ottProviders, onboardGenres, onboardCasts, onboardCrews } = getOnboardingData(
    store.getState(),
  );
  const keptChoices = {
    selectedLanguages: languages.selectedLanguages,
    selectedProviders: ottProviders.selectedProviders,
  };
  if (getChoiceSyncState().holder === userKey) return applyChoices(keptChoices);
  // The user's preferences never loaded, so the choices on the screens are a guest's, except for those that the user
  // has confirmed here.
  const unsentChoices = getUnsentChoices(userKey);
  if (Object.keys(unsentChoices).length === 0) return;
  const deviceChoices = {
    selectedGenres: onboardGenres.selectedGenres,
    selectedCasts: onboardCasts.selectedCasts,
    selectedCrews: onboardCrews.selectedCrews,
  };
  applyChoices({
    ...withoutKinds(deviceChoices, unsentChoices),
    ...getUnsentChoices(''),
    ...keptChoices,
  });
}

/** Whether the server had any preferences for the user when the app last loaded them. Call `loadPreferences` first. */
export const hasStoredPreferences = (): boolean =>
  getChoiceSyncState().holder === getCurrentUserKey() && getChoiceSyncState().isStored;

let lastRequest: Promise<unknown> = Promise.resolve();

/**
 * Sends all of the user's choices with `submit`, unless the user has changed. Each request waits for the previous one,
 * because a slow request could otherwise undo a later one. `acceptedChoices` are the ones that were new to the server,
 * or undefined if it hasn't accepted the request.
 */
function sendChoices(
  userKey: string,
  submit: (preferences: UserPreferencesRequest) => Promise<{ data?: unknown }>,
): Promise<{ acceptedChoices?: Partial<UserChoices> }> {
  const isSameUser = createSameUserCheck();
  const sendLatestChoices = async () => {
    const { chosen, unsent } = await readMergedChoices(userKey);
    if (getCurrentUserKey() !== userKey || !isSameUser()) return {};
    const { data } = await submit(getUserPreferencesParams(chosen));
    return data ? { acceptedChoices: unsent } : {};
  };
  const request = lastRequest.then(sendLatestChoices);
  lastRequest = request.catch(logIfBug);
  return request;
}

async function trySavePreferences(): Promise<boolean> {
  const userKey = getCurrentUserKey();
  if (!(await loadFromServer())) return false;
  const { acceptedChoices } = await sendChoices(userKey, corvidApi.captureLoggedUserPreferences);
  // The next save must reload the preferences, because another device may have changed them by then.
  updateChoiceSyncState({ readAt: 0 });
  // Remove accepted choices even after a sign-out, but keep those that the user has confirmed during the request.
  const stillUnsent = Object.entries(getUnsentChoices(userKey)).filter(
    ([kind, chosen]) => chosen !== acceptedChoices?.[kind as keyof UserChoices],
  );
  updateChoiceSyncState({
    unsent: { ...getChoiceSyncState().unsent, [userKey]: Object.fromEntries(stillUnsent) },
  });
  return !!acceptedChoices;
}

let lastTaskNumber = 0;

/** Retries a task until it succeeds or is replaced by a newer one, which also sends the choices of the older one. */
function retryUntilSuperseded(task: () => Promise<boolean>): Promise<boolean> {
  const taskNumber = (lastTaskNumber += 1);
  return retryUnlessUserChanged(task, () => taskNumber === lastTaskNumber);
}

export async function savePreferences(): Promise<void> {
  if (isSignedIn()) await retryUntilSuperseded(trySavePreferences);
}

/** Loads what other devices have changed, and resends what the server has missed. */
export async function syncPreferences(): Promise<void> {
  if (!isSignedIn()) return;
  const hasUnsentChoices = () => Object.keys(getUnsentChoices(getCurrentUserKey())).length > 0;
  updateChoiceSyncState({ readAt: 0 });
  await retryUntilSuperseded(
    async () => (await loadFromServer()) && (!hasUnsentChoices() || (await trySavePreferences())),
  );
}

/** Sends the server the preferences on which For You is based. For a guest, the server stores them by device. */
export async function sendForYouPreferences(): Promise<void> {
  if (!(await loadFromServer())) return;
  // During a sign-in, the token is saved before the store marks the user as signed in. Don't send a guest's choices
  // with that token.
  if ((await authStorage.getClientID()) !== getSignedInUserId()) return;
  const device_id = deviceInfo.uniqueId();
  await sendChoices(getCurrentUserKey(), (preferences) =>
    corvidApi.captureOnboardUserPreferences({ ...preferences, device_id }),
  );
}
