import type { TitleRecord } from '@/constants/records';
import { storage } from '@/platform/storage';
import { fallbackTo } from '@/utils/caughtErrors';
import { withRetry } from '@/utils/withRetry';
import type { Action } from './cases';
import { scheduleSave } from './scheduleSave';
import { toCurrentShape, parseSavedRecord, mergeSaved } from './savedRecords';
import { clearedLoadingState } from './savedTitles';
import type { RootState } from './rootReducers';
import { noUserTitles } from './shared/initialUserProfile';

/**
 * The persisted slices of the global store, and their storage key. New settings belong here, because these slices are
 * restored before any page renders, unless storage is slow.
 */
const persistConfig = {
  key: 'root',
  whitelist: ['likeMovie', 'movieOrShowWatchList', 'userProfileReducer', 'adsReducer', 'userDataReducer'],
} as const;

const pickIds = (titles: TitleRecord[]) => titles.map(({ _id, strimzo_id }) => ({ _id, strimzo_id }));

/** Slices that are saved only in part. */
const SAVE_TRANSFORMS: { [Name in keyof RootState]?: (slice: RootState[Name]) => object } = {
  likeMovie: ({ likeorShowMovie }) => ({ likeorShowMovie: pickIds(likeorShowMovie) }),
  movieOrShowWatchList: ({ MovieOrShowWatclist }) => ({ MovieOrShowWatclist: pickIds(MovieOrShowWatclist) }),
  // The user's titles are saved with the context store's lists.
  userDataReducer: ({ userData }) => ({ userData: { ...userData, ...noUserTitles, ...clearedLoadingState } }),
  // The account deletion pages reload these lists each time.
  userProfileReducer: ({ userInfo }) => ({ userInfo: { ...userInfo, productInfo: [], feedBackList: [] } }),
};
const serializeSlice = <Name extends keyof RootState>(name: Name, slice: RootState[Name]) =>
  JSON.stringify(SAVE_TRANSFORMS[name]?.(slice) ?? slice);

/** The saved record. Each slice has its own JSON, so that a corrupt one doesn't affect the others. */
type SerializedSlices = { [Name in (typeof persistConfig.whitelist)[number]]?: string };

const SLICES_RESTORED = 'SLICES_RESTORED';

type Reducer = (state: RootState | undefined, action: Action) => RootState;

export const withRestoredSlices =
  (reducer: Reducer): Reducer =>
  (state, action) =>
    action.type === SLICES_RESTORED
      ? { ...state!, ...(action.payload as Partial<RootState>) }
      : reducer(state, action);

type PersistedStore = {
  getState(): RootState;
  dispatch(action: Action): unknown;
  subscribe(listener: () => void): () => void;
};

// Slow storage must not keep users out of the app.
const RESTORE_TIMEOUT = 3000;

type Persistor = {
  /** Resolves when the app may start: the slices are restored, or storage is too slow. */
  whenReady: Promise<void>;
  isReady(): boolean;
  /** Resolves to whether the slices were restored. This may happen later than `whenReady`. */
  whenRestored: Promise<boolean>;
  isRestored(): boolean;
};

/** Restores the saved slices, then saves every change to them. */
export function persistStore(store: PersistedStore): Persistor {
  const { key, whitelist } = persistConfig;
  const initialState = store.getState();

  async function restoreThenSaveChanges() {
    const serializedSlices: SerializedSlices = {
      ...(parseSavedRecord(key, await withRetry(() => storage.get(key))) as SerializedSlices),
    };
    const savedSlices = Object.fromEntries(
      whitelist.map((name) => [
        name,
        toCurrentShape(initialState[name], parseSavedRecord(name, serializedSlices[name])),
      ]),
    ) as Partial<RootState>;
    // If storage was slow, the app has already started, and the user may have made changes.
    const currentState = store.getState();
    const mergedSlices = whitelist.map((name) => [
      name,
      mergeSaved(initialState[name], currentState[name], savedSlices[name]),
    ]);
    store.dispatch({ type: SLICES_RESTORED, payload: Object.fromEntries(mergedSlices) });

    let lastSavedState: RootState = { ...initialState, ...savedSlices };
    const serializeRecord = () => {
      const state = store.getState();
      for (const name of whitelist)
        if (state[name] !== lastSavedState[name]) serializedSlices[name] = serializeSlice(name, state[name]);
      lastSavedState = state;
      return JSON.stringify(serializedSlices);
    };
    const saveChanges = () => {
      const state = store.getState();
      if (whitelist.some((name) => state[name] !== lastSavedState[name])) scheduleSave(key, serializeRecord);
    };
    store.subscribe(saveChanges);
    saveChanges();
  }

  let isRestored = false;
  // If storage can't be read, don't save changes: they would overwrite a record that may still be there.
  const whenRestored = restoreThenSaveChanges().then(() => (isRestored = true), fallbackTo(false));
  const timeout = new Promise<void>((resolve) => setTimeout(resolve, RESTORE_TIMEOUT));
  let isReady = false;
  const whenReady = Promise.race([whenRestored, timeout]).then(() => {
    isReady = true;
  });
  return { whenReady, isReady: () => isReady, whenRestored, isRestored: () => isRestored };
}
