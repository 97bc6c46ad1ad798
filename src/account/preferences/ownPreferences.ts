import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { authStorage, noteAsker } from '@/api/authStorage';
import { corvidApi } from '@/api/corvidApi';
import { PLAIN_NO } from '@/api/meantStatus';
import type { StoredUserPreferences } from '@/constants/records';
import { confirmedChoices } from '@/context-store/confirmedChoices';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { allRatings } from '@/context-store/deckRatings';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { appStateRestored } from '@/context-store/restoreAppState';
import { HAS_NON_ONBOARDED_USER_STORAGE_KEY, HAS_ONBOARDED_STORAGE_KEY } from '@/context-store/storageKeys';
import { deviceInfo } from '@/platform/deviceInfo';
import { keptTitles } from '@/store/keptTitles';
import { getOnboardingData } from '@/store/selectors';
import { getUserPreferencesParams, type UserPreferencesRequest } from '@/store/shared/requestParams';
import { store } from '@/store/store';
import { storeTexts } from '@/store/storeTexts';
import type { Choices } from '@/store/types';
import { noteCaught } from '@/utils/caught';
import { isSignedIn, signedInUserId } from '../currentUser';
import { askedOnce, ownAnswer } from '../ownAnswer';
import { hasNoChoices } from '../session';
import { untilDone } from '../untilDone';
import { loadPeople } from './optionLists';
import { ownChoices, without } from './ownChoices';
import { rememberedLanguages } from './rememberedLanguages';

// The server takes an account's preferences all at once, and from several devices. So it is always asked first, and what
// somebody has confirmed here goes on top of its answer.

const notes = () => contextStore.getState().choiceNotes;

/** Who is here, as the notes name them. The device keeps no id of somebody who has signed out; "" is a guest. */
function presentPerson(): string {
  const userId = signedInUserId();
  return userId && bytesToHex(sha256(utf8ToBytes(userId))).slice(0, 16);
}
const unsentOf = (person: string): Partial<Choices> => notes().unsent[person] ?? {};

let choicesHere = 0;
/** How often somebody has confirmed a choice on this phone. What changes without that was chosen on another device. */
export const countOfChoices = (): number => choicesHere;

/** Keeps what somebody has confirmed until their server has it. A guest's waits for an account. */
export function noteChoice(choice: Partial<Choices>): void {
  choicesHere += 1;
  const person = presentPerson();
  const unsent = { ...unsentOf(person), ...choice };
  actionDispatch('NOTE_CHOICES', { unsent: { ...notes().unsent, [person]: unsent } });
}

/** The same for the titles that somebody has rated on a deck. */
export async function noteRatings(): Promise<void> {
  const { likedMoviesOrShows: liked, dislikedMoviesOrShows: disliked } = await allRatings();
  if (liked.length || disliked.length)
    noteChoice({ likedMoviesOrShows: keptTitles(liked), dislikedMoviesOrShows: keptTitles(disliked) });
}

/** Of all that the phone shows, what belongs to the person. */
async function choicesOf(person: string, stored?: StoredUserPreferences) {
  const [inSight, regional] = await Promise.all([confirmedChoices(), rememberedLanguages()]);
  return { inSight, ...ownChoices({ person, stored, inSight, notes: notes(), regional }) };
}

/** The same text for the same preferences, in whatever order the server lists them. */
const textOf = (choices: Choices) =>
  JSON.stringify(getUserPreferencesParams(choices), (_key, value: unknown) =>
    typeof value === 'string' ? value.split(',').sort().join() : value,
  );

const saysAnything = ({ isOnboarded: _flag, ...lists }: StoredUserPreferences) =>
  Object.values(lists).some((list) => list?.length);

const putInSight = (chosen: Partial<Choices>) =>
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
  putInSight(chosen);
}

function markAsOnboarded(): void {
  void storeTexts([
    [HAS_NON_ONBOARDED_USER_STORAGE_KEY, 'false'],
    [HAS_ONBOARDED_STORAGE_KEY, 'true'],
    ['isOnboarded', 'true'],
  ]);
  actionDispatch('UPDATE_ONBOARD_USER_STATE', false);
}

/**
 * Later than that, another device may have changed the preferences, and would lose its choice to what is saved here. It
 * is long enough for one question to serve a choice and its saving.
 */
const FRESH_FOR = 1000;

/** Brings what the server has, unless that was a moment ago, and answers whether this phone is up to date. */
const bringPreferences = askedOnce(async (): Promise<boolean> => {
  const person = presentPerson();
  if (!person) return true;
  await appStateRestored();
  const { holder, readAt } = notes();
  if (holder === person && Date.now() - readAt < FRESH_FOR) return true;
  const answer = await ownAnswer(corvidApi.getUserOnboardingPreferences(signedInUserId()));
  if (!answer?.data) return false;
  // A plain "no" can be about a fault, and what is saved after it would replace all that was chosen elsewhere.
  const isInDoubt = answer.data.status === PLAIN_NO && holder !== person;
  if (isInDoubt && !(await hasNoChoices())) return false;

  const stored = answer.data.data.data?.[0] ?? {};
  const { inSight, chosen, unsent } = await choicesOf(person, stored);
  if (presentPerson() !== person) return false;
  const isStored = saysAnything(stored);
  const { '': _guests, ...others } = notes().unsent;
  actionDispatch('NOTE_CHOICES', {
    holder: person,
    readAt: Date.now(),
    isStored,
    unsent: { ...others, [person]: unsent },
  });
  // Most times nothing has changed.
  const isNew = textOf(chosen) !== textOf(inSight);
  if (isStored && (isNew || holder !== person)) markAsOnboarded();
  if (isNew) show(chosen);
  return true;
});

/** Whether the phone shows the preferences of whoever is here. A guest's are nowhere else. */
export const arePreferencesKnown = (): boolean => !isSignedIn() || notes().holder === presentPerson();

/** The same once the server has been asked for those that another device may have changed. */
export async function ownPreferences(): Promise<boolean> {
  const person = presentPerson();
  return (await bringPreferences()) || (notes().holder === person && presentPerson() === person);
}

/** Before somebody signs out: of what they have chosen, only languages and services stay in sight. */
export function takeChoicesAway(): void {
  const person = presentPerson();
  const { languages, ottProviders, onboardGenres, onboardCasts, onboardCrews } = getOnboardingData(
    store.getState(),
  );
  const staying = {
    selectedLanguages: languages.selectedLanguages,
    selectedProviders: ottProviders.selectedProviders,
  };
  if (notes().holder === person) return putInSight(staying);
  // Their server has not told what they had chosen before. So all that they have not chosen here is a guest's.
  const own = unsentOf(person);
  if (Object.keys(own).length === 0) return;
  const inSight = {
    selectedGenres: onboardGenres.selectedGenres,
    selectedCasts: onboardCasts.selectedCasts,
    selectedCrews: onboardCrews.selectedCrews,
  };
  putInSight({ ...without(inSight, own), ...unsentOf(''), ...staying });
}

/** Whether the person had chosen anything before this sign-in. Ask when their preferences are known. */
export const hasStoredPreferences = (): boolean => notes().holder === presentPerson() && notes().isStored;

let lastSending: Promise<unknown> = Promise.resolve();

/**
 * Tells a server all that the person has chosen, unless they have gone. Each request waits for the one before: a slower
 * one would bring back what they have changed since.
 */
function send(
  person: string,
  tell: (preferences: UserPreferencesRequest) => Promise<{ data?: unknown }>,
): Promise<{ heard?: Partial<Choices> }> {
  const isStillHere = noteAsker();
  const sendNow = async () => {
    const { chosen, unsent } = await choicesOf(person);
    if (presentPerson() !== person || !isStillHere()) return {};
    const { data } = await tell(getUserPreferencesParams(chosen));
    return data ? { heard: unsent } : {};
  };
  const sending = lastSending.then(sendNow);
  lastSending = sending.catch(noteCaught);
  return sending;
}

async function saveNow(): Promise<boolean> {
  const person = presentPerson();
  if (!(await bringPreferences())) return false;
  const { heard } = await send(person, corvidApi.captureLoggedUserPreferences);
  // Until the next try, or the next choice, another device can choose something, too.
  actionDispatch('NOTE_CHOICES', { readAt: 0 });
  // Somebody can have confirmed another choice since. What the server has heard counts, even when they have signed out.
  const missed = Object.entries(unsentOf(person)).filter(
    ([kind, chosen]) => chosen !== heard?.[kind as keyof Choices],
  );
  actionDispatch('NOTE_CHOICES', { unsent: { ...notes().unsent, [person]: Object.fromEntries(missed) } });
  return !!heard;
}

let tasks = 0;

/** Goes on until it is done. Each task takes the place of the one before, whose choices it sends as well. */
function goOnWith(task: () => Promise<boolean>): Promise<boolean> {
  const own = (tasks += 1);
  return untilDone(task, () => own === tasks);
}

/** Tells the server of a signed-in person all that they have chosen: now, or as soon as it listens. */
export async function savePreferences(): Promise<void> {
  if (isSignedIn()) await goOnWith(saveNow);
}

/**
 * Brings what another device has changed meanwhile, and sends again what the server has missed. A guest's choices are
 * nowhere but here.
 */
export async function refreshPreferences(): Promise<void> {
  if (!isSignedIn()) return;
  const hasMissedAny = () => Object.keys(unsentOf(presentPerson())).length > 0;
  actionDispatch('NOTE_CHOICES', { readAt: 0 });
  await goOnWith(async () => (await bringPreferences()) && (!hasMissedAny() || (await saveNow())));
}

/** Tells the server what For You goes by. A guest's preferences are kept for the device. */
export async function savePreferencesOfDevice(): Promise<void> {
  if (!(await bringPreferences())) return;
  // The token of a sign-in is here before the person counts as signed in. The server would take these for theirs.
  if ((await authStorage.getClientID()) !== signedInUserId()) return;
  const device_id = deviceInfo.uniqueId();
  await send(presentPerson(), (chosen) => corvidApi.captureOnboardUserPreferences({ ...chosen, device_id }));
}
