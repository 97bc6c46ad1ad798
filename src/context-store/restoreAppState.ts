import { homeSectionEntry, homeWidgetEntry, titleRecord } from '@/constants/records';
import { listOf, record, text } from '@/constants/shapes';
import { ASYNC_STORAGE_KEYS } from '@/constants/storageKeys';
import { storage } from '@/platform/storage';
import { holdWritesWhileReading, protectUnreadRecords, readUnsavedEvents } from '@/store/scheduleSave';
import { parseSavedRecord } from '@/store/savedRecords';
import { fromSavedProfile } from '@/store/savedTitles';
import { getUserData } from '@/store/selectors';
import { isReaction } from '@/store/shared/reactions';
import { store } from '@/store/store';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { withRetry } from '@/utils/withRetry';
import { actions } from './actions';
import { actionDispatch, contextStore } from './contextStore';
import { nonOnboardedUser } from './deviceFlags';
import { dispatchBoth } from './dispatchBoth';
import { STORAGE_KEYS } from './storageKeys';
import type { HomeSection, StoreState } from './types';

const { APP_STATE_HOME: _home, APP_STATE_ADS_DATA: _ads, ...KEPT } = STORAGE_KEYS;
const RESTORED_KEYS = Object.values(KEPT);

/** These are merged, because both the device and this run may have data for them. */
const { APP_STATE_WATCHLIST, APP_STATE_USER_PROFILE, APP_STATE_SEARCH_RESULTS, APP_STATE_CHOICE_NOTES } =
  STORAGE_KEYS;
const MERGED_KEYS = [
  APP_STATE_WATCHLIST,
  APP_STATE_USER_PROFILE,
  APP_STATE_SEARCH_RESULTS,
  APP_STATE_CHOICE_NOTES,
];

/** The records that can be read, keyed by storage key. */
async function readRecords(keys: readonly string[]): Promise<Record<string, unknown>> {
  const pairs = keys.length ? await storage.getMany(keys) : [];
  return Object.fromEntries(
    pairs.map(([key, text]) => [key, parseSavedRecord(key, text)]).filter(([, record]) => record != null),
  );
}

const reactions = listOf(record({ type: text, payload: titleRecord }, 'payload'));

/** The global store may have stored liked and hidden titles as well. Adds them to the profile in this store. */
function copyGlobalStoreTitles(): void {
  const { likedMoviesOrShows: liked, hiddenMoviesOrShows: hidden } = getUserData(store.getState());
  if (liked.length > 0) actionDispatch('FETCH_USER_LIKES_SUCCESS', { data: liked });
  if (hidden.length > 0) actionDispatch('FETCH_USER_HIDDENS_SUCCESS', { data: hidden });
}

/** Restores what the device has stored. Whatever can't be read starts empty, and the rest is restored. */
export async function restoreAppState(): Promise<void> {
  const userAtStart = getUserData(store.getState()).userId;
  const endOfReading = holdWritesWhileReading(MERGED_KEYS);
  copyGlobalStoreTitles();
  const [records, lost, isNonOnboarded] = await Promise.all([
    withRetry(() => readRecords(RESTORED_KEYS)).catch((error) => {
      logIfBug(error);
      protectUnreadRecords(RESTORED_KEYS);
      return {} as Record<string, unknown>;
    }),
    readUnsavedEvents().catch(fallbackTo([])),
    nonOnboardedUser(),
  ]);
  // The user has signed out in the meantime. Their lists are on the server, and their searches aren't a guest's.
  if (userAtStart && userAtStart !== getUserData(store.getState()).userId) {
    delete records[APP_STATE_WATCHLIST];
    delete records[APP_STATE_USER_PROFILE];
    delete records[APP_STATE_SEARCH_RESULTS];
    delete records[STORAGE_KEYS.APP_STATE_ONBOARDINGMOVIES];
  }
  const kept = {
    ...records,
    ...('userProfile' in records && { userProfile: fromSavedProfile(records.userProfile) }),
  } as Partial<StoreState>;
  // Screens read preferences from the global store, and send them to the server from there. It must have them before
  // anything learns that the restore is over.
  store.dispatch({ type: actions.RETRIEVE_APP_STATE, payload: kept });
  actionDispatch(actions.RETRIEVE_APP_STATE, kept);
  endOfReading();
  for (const { type = '', payload } of reactions(lost) ?? [])
    if (isReaction(type) && payload) dispatchBoth(type, payload);
  actionDispatch(actions.UPDATE_RETRIEVE_APP_STATE, { isNonOnboarded, isAppStateRetrived: true });
}

/** Resolves once the restore is over. */
export const waitForAppState = (): Promise<void> =>
  new Promise((resolve) => {
    const isOver = () => contextStore.getState().onboardUser.isAppStateRetrived;
    if (isOver()) return resolve();
    const stop = contextStore.subscribe(() => {
      if (!isOver()) return;
      stop();
      resolve();
    });
  });

async function readHome(): Promise<void> {
  const { HOME_WIDGETS, HOME_WIDGETS_SECTION } = ASYNC_STORAGE_KEYS;
  const data = listOf(homeWidgetEntry)((await readRecords([HOME_WIDGETS]))[HOME_WIDGETS]);
  if (!data?.length) return;
  const sectionKeys = (await storage.keys()).filter((key) => key.includes(HOME_WIDGETS_SECTION));
  const sections: Record<string, HomeSection> = {};
  for (const [key, kept] of Object.entries(await readRecords(sectionKeys))) {
    const entries = listOf(homeSectionEntry)(kept);
    if (entries) sections[key.replace(HOME_WIDGETS_SECTION, '')] = { data: entries };
  }
  // Titles are marked by the user's own lists, which have to be restored first.
  await waitForAppState();
  actionDispatch(actions.RETRIEVE_HOME, { data, sections });
}

let homeOfLastRun: Promise<void> | undefined;
/** Restores Home as it was last time. It's large, so only Home requests it, and the start doesn't wait for it. */
export const restoreHome = (): Promise<void> =>
  (homeOfLastRun ??= readHome().catch((error) => {
    logIfBug(error);
    return waitForAppState();
  }));
