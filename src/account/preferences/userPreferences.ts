import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { authStorage, createSameUserCheck } from '@/api/authStorage';
import { corvidApi } from '@/api/corvidApi';
import { AMBIGUOUS_REFUSAL } from '@/api/effectiveStatus';
import type { StoredUserPreferences } from '@/constants/records';
import { getDeviceChoices } from '@/context-store/deviceChoices';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { getAllRatings } from '@/context-store/deckRatings';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { waitForAppState } from '@/context-store/restoreAppState';
import { HAS_NON_ONBOARDED_USER_STORAGE_KEY, HAS_ONBOARDED_STORAGE_KEY } from '@/context-store/storageKeys';
import { deviceInfo } from '@/platform/deviceInfo';
import { toSavedTitles } from '@/store/savedTitles';
import { getOnboardingData } from '@/store/selectors';
import { getUserPreferencesParams, type UserPreferencesRequest } from '@/store/shared/requestParams';
import { store } from '@/store/store';
import { saveOnDevice } from '@/store/saveOnDevice';
import type { Choices } from '@/store/types';
import { logIfBug } from '@/utils/caughtErrors';
import { isSignedIn, signedInUserId } from '../currentUser';
import { shareRequest, unlessUserChanged } from '../userRequests';
import { hasNoChoices } from '../session';
import { retryUntilDone } from '../retryUntilDone';
import { loadPeople } from './optionLists';
import { mergeChoices, without } from './mergeChoices';
import { rememberedLanguages } from './rememberedLanguages';

// The server replaces all of an account's preferences at once, and several devices save them. So always load them
// first, and apply what was confirmed on this phone on top.

const notes = () => contextStore.getState().choiceNotes;

/** The current user's key in the notes ("" for a guest). It's a hash, so that no ID stays here after a sign-out. */
function currentPersonKey(): string {
  const userId = signedInUserId();
  return userId && bytesToHex(sha256(utf8ToBytes(userId))).slice(0, 16);
}
const unsentOf = (person: string): Partial<Choices> => notes().unsent[person] ?? {};

let choiceCount = 0;
/** How many choices were confirmed on this phone. Other changes come from another device. */
export const localChoiceCount = (): number => choiceCount;

/** Keeps a confirmed choice until the server has it. A guest's choice waits for an account. */
export function noteChoice(choice: Partial<Choices>): void {
  choiceCount += 1;
  const person = currentPersonKey();
  const unsent = { ...unsentOf(person), ...choice };
  actionDispatch('UPDATE_CHOICE_NOTES', { unsent: { ...notes().unsent, [person]: unsent } });
}

/** Does the same for titles rated on a deck. */
export async function noteRatings(): Promise<void> {
  const { likedMoviesOrShows: liked, dislikedMoviesOrShows: disliked } = await getAllRatings();
  if (liked.length || disliked.length)
    noteChoice({ likedMoviesOrShows: toSavedTitles(liked), dislikedMoviesOrShows: toSavedTitles(disliked) });
}

/** Returns the choices on this phone, and which ones are the user's. */
async function choicesOf(person: string, stored?: StoredUserPreferences) {
  const [inSight, regional] = await Promise.all([getDeviceChoices(), rememberedLanguages()]);
  return { inSight, ...mergeChoices({ person, stored, inSight, notes: notes(), regional }) };
}

/** Sorted, so that the server's order doesn't matter. */
const fingerprintOf = (choices: Choices) =>
  JSON.stringify(getUserPreferencesParams(choices), (_key, value: unknown) =>
    typeof value === 'string' ? value.split(',').sort().join() : value,
  );

const hasAnyPreference = ({ isOnboarded: _flag, ...lists }: StoredUserPreferences) =>
  Object.values(lists).some((list) => list?.length);

const displayChoices = (chosen: Partial<Choices>) =>
  dispatchBoth('SYNC_USER_PREFERENCES', {
    language_pref: chosen.selectedLanguages,
    provider_pref: chosen.selectedProviders,
    genre_pref: chosen.selectedGenres,
    cast_pref: chosen.selectedCasts,
    crew_pref: chosen.selectedCrews,
    movie_likes: chosen.likedMoviesOrShows,
    movie_dislikes: chosen.dislikedMoviesOrShows,
  } as StoredUserPreferences);

function show(chosen: Choices): void {
  void loadPeople('onboardCasts', chosen.selectedLanguages);
  void loadPeople('onboardCrews', chosen.selectedLanguages);
  displayChoices(chosen);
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
 * After this time, another device may have changed the preferences, and saving without a reload would undo that. Long
 * enough for one request to serve both a choice and its saving.
 */
const FRESH_FOR = 1000;

/** Loads the preferences from the server, unless that was a moment ago. Returns whether this phone is up to date. */
const fetchPreferences = shareRequest(async (): Promise<boolean> => {
  const person = currentPersonKey();
  if (!person) return true;
  await waitForAppState();
  const { holder, readAt } = notes();
  if (holder === person && Date.now() - readAt < FRESH_FOR) return true;
  const answer = await unlessUserChanged(corvidApi.getUserOnboardingPreferences(signedInUserId()));
  if (!answer?.data) return false;
  // A `AMBIGUOUS_REFUSAL` may mean a server error. Saving after it would replace everything that was chosen on other devices.
  const isInDoubt = answer.data.status === AMBIGUOUS_REFUSAL && holder !== person;
  if (isInDoubt && !(await hasNoChoices())) return false;

  const stored = answer.data.data.data?.[0] ?? {};
  const { inSight, chosen, unsent } = await choicesOf(person, stored);
  if (currentPersonKey() !== person) return false;
  const isStored = hasAnyPreference(stored);
  const { '': _guests, ...others } = notes().unsent;
  actionDispatch('UPDATE_CHOICE_NOTES', {
    holder: person,
    readAt: Date.now(),
    isStored,
    unsent: { ...others, [person]: unsent },
  });
  // Usually, nothing has changed.
  const isNew = fingerprintOf(chosen) !== fingerprintOf(inSight);
  if (isStored && (isNew || holder !== person)) markAsOnboarded();
  if (isNew) show(chosen);
  return true;
});

/** Whether the phone has the current user's preferences. A guest's exist only here. */
export const arePreferencesKnown = (): boolean => !isSignedIn() || notes().holder === currentPersonKey();

/** Like `arePreferencesKnown`, but first loads what another device may have changed. */
export async function loadPreferences(): Promise<boolean> {
  const person = currentPersonKey();
  return (await fetchPreferences()) || (notes().holder === person && currentPersonKey() === person);
}

/** Call this before a sign-out. Of the user's choices, only languages and services stay. */
export function clearChoices(): void {
  const person = currentPersonKey();
  const { languages, ottProviders, onboardGenres, onboardCasts, onboardCrews } = getOnboardingData(
    store.getState(),
  );
  const staying = {
    selectedLanguages: languages.selectedLanguages,
    selectedProviders: ottProviders.selectedProviders,
  };
  if (notes().holder === person) return displayChoices(staying);
  // The user's earlier choices never loaded, so whatever they haven't chosen here is a guest's.
  const own = unsentOf(person);
  if (Object.keys(own).length === 0) return;
  const inSight = {
    selectedGenres: onboardGenres.selectedGenres,
    selectedCasts: onboardCasts.selectedCasts,
    selectedCrews: onboardCrews.selectedCrews,
  };
  displayChoices({ ...without(inSight, own), ...unsentOf(''), ...staying });
}

/** Whether the server had any preferences for the user when it was last asked. Call this only once they are known. */
export const hasStoredPreferences = (): boolean => notes().holder === currentPersonKey() && notes().isStored;

let lastSending: Promise<unknown> = Promise.resolve();

/**
 * Sends all of the user's choices to a server, unless the user has changed. Each request waits for the previous one,
 * because a slow one would undo later changes.
 */
function send(
  person: string,
  tell: (preferences: UserPreferencesRequest) => Promise<{ data?: unknown }>,
): Promise<{ heard?: Partial<Choices> }> {
  const isStillHere = createSameUserCheck();
  const sendNow = async () => {
    const { chosen, unsent } = await choicesOf(person);
    if (currentPersonKey() !== person || !isStillHere()) return {};
    const { data } = await tell(getUserPreferencesParams(chosen));
    return data ? { heard: unsent } : {};
  };
  const sending = lastSending.then(sendNow);
  lastSending = sending.catch(logIfBug);
  return sending;
}

async function saveNow(): Promise<boolean> {
  const person = currentPersonKey();
  if (!(await fetchPreferences())) return false;
  const { heard } = await send(person, corvidApi.captureLoggedUserPreferences);
  // Another device may save a choice before the next try, so load the preferences again by then.
  actionDispatch('UPDATE_CHOICE_NOTES', { readAt: 0 });
  // The user may have confirmed another choice since. What the server has received counts, even after a sign-out.
  const missed = Object.entries(unsentOf(person)).filter(
    ([kind, chosen]) => chosen !== heard?.[kind as keyof Choices],
  );
  actionDispatch('UPDATE_CHOICE_NOTES', {
    unsent: { ...notes().unsent, [person]: Object.fromEntries(missed) },
  });
  return !!heard;
}

let tasks = 0;

/** Retries a task until it's done. Each task replaces the previous one, and sends its choices too. */
function retryUntilReplaced(task: () => Promise<boolean>): Promise<boolean> {
  const own = (tasks += 1);
  return retryUntilDone(task, () => own === tasks);
}

/** Saves a signed-in user's choices on the server, and retries if that fails. */
export async function savePreferences(): Promise<void> {
  if (isSignedIn()) await retryUntilReplaced(saveNow);
}

/** Loads what another device has changed, and resends what the server has missed. A guest's choices exist only here. */
export async function refreshPreferences(): Promise<void> {
  if (!isSignedIn()) return;
  const hasMissedAny = () => Object.keys(unsentOf(currentPersonKey())).length > 0;
  actionDispatch('UPDATE_CHOICE_NOTES', { readAt: 0 });
  await retryUntilReplaced(async () => (await fetchPreferences()) && (!hasMissedAny() || (await saveNow())));
}

/** Sends the server the preferences behind For You. A guest's are stored for the device. */
export async function saveDevicePreferences(): Promise<void> {
  if (!(await fetchPreferences())) return;
  // During a sign-in, the token is stored before the user counts as signed in. Don't save a guest's choices with it.
  if ((await authStorage.getClientID()) !== signedInUserId()) return;
  const device_id = deviceInfo.uniqueId();
  await send(currentPersonKey(), (chosen) =>
    corvidApi.captureOnboardUserPreferences({ ...chosen, device_id }),
  );
}
