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
 * restored before any page renders.
 */
const persistConfig = {
  key: 'root',
  whitelist: ['likeMovie', 'movieOrShowWatchList', 'userProfileReducer', 'adsReducer', 'userDataReducer'],
} as const;

const idsOf = (titles: TitleRecord[]) => titles.map(({ _id, strimzo_id }) => ({ _id, strimzo_id }));

/** Slices that are stored only in part. The user's titles are stored with the context store's profile. */
const TO_SAVED_SLICE: { [Name in keyof RootState]?: (slice: RootState[Name]) => object } = {
  likeMovie: ({ likeorShowMovie }) => ({ likeorShowMovie: idsOf(likeorShowMovie) }),
  movieOrShowWatchList: ({ MovieOrShowWatclist }) => ({ MovieOrShowWatclist: idsOf(MovieOrShowWatclist) }),
  userDataReducer: ({ userData }) => ({ userData: { ...userData, ...noUserTitles, ...clearedLoadingState } }),
  // These are reloaded each time before the account deletion pages open.
  userProfileReducer: ({ userInfo }) => ({ userInfo: { ...userInfo, productInfo: [], feedBackList: [] } }),
};
const serializeSlice = <Name extends keyof RootState>(name: Name, slice: RootState[Name]) =>
  JSON.stringify(TO_SAVED_SLICE[name]?.(slice) ?? slice);

/** The stored record, with separate JSON for each slice so that a corrupt one can't spoil the others. */
type SliceTexts = { [Name in (typeof persistConfig.whitelist)[number]]?: string };

const SLICES_RESTORED = 'slices of the last run';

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
  whenRestored: Promise<void>;
  isRestored(): boolean;
  /** Whether storage could be read in the end, however late. */
  whenRead: Promise<boolean>;
  isRead(): boolean;
};

/** Restores the stored slices, then saves every change to them. */
export function persistStore(store: PersistedStore): Persistor {
  const { key, whitelist } = persistConfig;
  const atStart = store.getState();

  async function restore() {
    const texts: SliceTexts = {
      ...(parseSavedRecord(key, await withRetry(() => storage.get(key))) as SliceTexts),
    };
    const kept = Object.fromEntries(
      whitelist.map((name) => [name, toCurrentShape(atStart[name], parseSavedRecord(name, texts[name]))]),
    ) as Partial<RootState>;
    // If storage was slow, the app has started without it, and the user may have made changes.
    const now = store.getState();
    const slices = whitelist.map((name) => [name, mergeSaved(atStart[name], now[name], kept[name])]);
    store.dispatch({ type: SLICES_RESTORED, payload: Object.fromEntries(slices) });

    let written: RootState = { ...atStart, ...kept };
    const write = () => {
      const state = store.getState();
      for (const name of whitelist)
        if (state[name] !== written[name]) texts[name] = serializeSlice(name, state[name]);
      written = state;
      return JSON.stringify(texts);
    };
    const keepChanges = () => {
      const state = store.getState();
      if (whitelist.some((name) => state[name] !== written[name])) scheduleSave(key, write);
    };
    store.subscribe(keepChanges);
    keepChanges();
  }

  let isRead = false;
  // Changes are saved only after a successful read, so that an unreadable record is never overwritten.
  const whenRead = restore().then(() => (isRead = true), fallbackTo(false));
  const waitedEnough = new Promise<void>((resolve) => setTimeout(resolve, RESTORE_TIMEOUT));
  let isOver = false;
  const over = Promise.race([whenRead, waitedEnough]).then(() => {
    isOver = true;
  });
  return { whenRestored: over, isRestored: () => isOver, whenRead, isRead: () => isRead };
}
