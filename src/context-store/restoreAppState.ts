import { homeSectionEntry, homeWidgetRecord, titleRecord } from '@/constants/records';
import { listOf, record, text } from '@/constants/shapes';
import { ASYNC_STORAGE_KEYS } from '@/constants/storageKeys';
import { storage } from '@/platform/storage';
import { holdSavesWhileReading, protectUnreadableRecords, readActionsToReplay } from '@/store/scheduleSave';
import { parseSavedRecord } from '@/store/savedRecords';
import { fromSavedProfile } from '@/store/savedTitles';
import { getUserData } from '@/store/selectors';
import { isTitleAction } from '@/store/shared/titleActions';
import { store } from '@/store/store';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { withRetry } from '@/utils/withRetry';
import { actions } from './actions';
import { actionDispatch, contextStore } from './contextStore';
import { nonOnboardedUser } from './deviceFlags';
import { dispatchBoth } from './dispatchBoth';
import { STORAGE_KEYS } from './storageKeys';
import type { HomeSection, StoreState } from './types';

const { APP_STATE_HOME: _home, APP_STATE_ADS_DATA: _ads, ...USED_STORAGE_KEYS } = STORAGE_KEYS;
const RESTORED_KEYS = Object.values(USED_STORAGE_KEYS);

const { APP_STATE_WATCHLIST, APP_STATE_USER_PROFILE, APP_STATE_SEARCH_RESULTS, APP_STATE_CHOICE_NOTES } =
  STORAGE_KEYS;
/** The user may change this data before its saved copy has been read, so the two are merged. */
const MERGED_KEYS = [
  APP_STATE_WATCHLIST,
  APP_STATE_USER_PROFILE,
  APP_STATE_SEARCH_RESULTS,
  APP_STATE_CHOICE_NOTES,
];

/** Reads records, and returns them keyed by storage key. Missing and corrupt records are left out. */
async function readRecords(keys: readonly string[]): Promise<Record<string, unknown>> {
  const pairs = keys.length ? await storage.getMany(keys) : [];
  return Object.fromEntries(
    pairs.map(([key, json]) => [key, parseSavedRecord(key, json)]).filter(([, value]) => value != null),
  );
}

const parseTitleActions = listOf(record({ type: text, payload: titleRecord }, 'payload'));

/** Copies liked and hidden titles from the global store, where earlier versions of the app saved them. */
function copyGlobalStoreTitles(): void {
  const { likedMoviesOrShows: liked, hiddenMoviesOrShows: hidden } = getUserData(store.getState());
  if (liked.length > 0) actionDispatch('FETCH_USER_LIKES_SUCCESS', { data: liked });
  if (hidden.length > 0) actionDispatch('FETCH_USER_HIDDENS_SUCCESS', { data: hidden });
}

/** Restores the state that is saved on the device. Parts whose record can't be read keep their current state. */
export async function restoreAppState(): Promise<void> {
  const initialUserId = getUserData(store.getState()).userId;
  const releaseSaves = holdSavesWhileReading(MERGED_KEYS);
  copyGlobalStoreTitles();
  const [records, actionsToReplay, isNonOnboarded] = await Promise.all([
    withRetry(() => readRecords(RESTORED_KEYS)).catch((error) => {
      logIfBug(error);
      protectUnreadableRecords(RESTORED_KEYS);
      return {} as Record<string, unknown>;
    }),
    readActionsToReplay().catch(fallbackTo([])),
    nonOnboardedUser(),
  ]);
  // If the user has signed out in the meantime, the next user must not get their lists, searches or ratings.
  if (initialUserId && initialUserId !== getUserData(store.getState()).userId) {
    delete records[APP_STATE_WATCHLIST];
    delete records[APP_STATE_USER_PROFILE];
    delete records[APP_STATE_SEARCH_RESULTS];
    delete records[STORAGE_KEYS.APP_STATE_ONBOARDINGMOVIES];
  }
  const savedState = {
    ...records,
    ...('userProfile' in records && { userProfile: fromSavedProfile(records.userProfile) }),
  } as Partial<StoreState>;
  // Restore the global store first. The saved `onboardUser` may mark the restore as finished as soon as it reaches the
  // context store. Screens then read the preferences from the global store, and send them to the server.
  store.dispatch({ type: actions.RETRIEVE_APP_STATE, payload: savedState });
  actionDispatch(actions.RETRIEVE_APP_STATE, savedState);
  releaseSaves();
  for (const { type = '', payload } of parseTitleActions(actionsToReplay) ?? [])
    if (isTitleAction(type) && payload) dispatchBoth(type, payload);
  actionDispatch(actions.UPDATE_RETRIEVE_APP_STATE, { isNonOnboarded, isAppStateRetrived: true });
}

/** Resolves once the restore has finished, even if storage couldn't be read. */
export const waitForRestoredState = (): Promise<void> =>
  new Promise((resolve) => {
    const isRestoreFinished = () => contextStore.getState().onboardUser.isAppStateRetrived;
    if (isRestoreFinished()) return resolve();
    const unsubscribe = contextStore.subscribe(() => {
      if (!isRestoreFinished()) return;
      unsubscribe();
      resolve();
    });
  });

async function restoreHomeWidgets(): Promise<void> {
  const { HOME_WIDGETS, HOME_WIDGETS_SECTION } = ASYNC_STORAGE_KEYS;
  const data = listOf(homeWidgetRecord)((await readRecords([HOME_WIDGETS]))[HOME_WIDGETS]);
  if (!data?.length) return;
  const sectionKeys = (await storage.keys()).filter((key) => key.includes(HOME_WIDGETS_SECTION));
  const sections: Record<string, HomeSection> = {};
  for (const [key, savedSection] of Object.entries(await readRecords(sectionKeys))) {
    const entries = listOf(homeSectionEntry)(savedSection);
    if (entries) sections[key.replace(HOME_WIDGETS_SECTION, '')] = { data: entries };
  }
  // The flags of these titles come from the user's lists, which have to be restored first.
  await waitForRestoredState();
  actionDispatch(actions.RETRIEVE_HOME, { data, sections });
}

let homeRestore: Promise<void> | undefined;
/** Restores Home from the last run. The data is large, so only Home loads it, and startup doesn't wait for it. */
export const restoreHome = (): Promise<void> =>
  (homeRestore ??= restoreHomeWidgets().catch((error) => {
    logIfBug(error);
    return waitForRestoredState();
  }));
