import type { TitleRecord } from '@/constants/records';
import { storage } from '@/platform/storage';
import { otherwise } from '@/utils/caught';
import { tryAgain } from '@/utils/tryAgain';
import type { Action } from './cases';
import { keepOnDevice } from './keepOnDevice';
import { inTodaysShape, readKept, withKept } from './keptRecords';
import { ofThisRun } from './keptTitles';
import type { RootState } from './rootReducers';
import { noOwnTitles } from './shared/userProfileStart';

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
const KEPT: { [Name in keyof RootState]?: (slice: RootState[Name]) => object } = {
  likeMovie: ({ likeorShowMovie }) => ({ likeorShowMovie: idsOf(likeorShowMovie) }),
  movieOrShowWatchList: ({ MovieOrShowWatclist }) => ({ MovieOrShowWatclist: idsOf(MovieOrShowWatclist) }),
  userDataReducer: ({ userData }) => ({ userData: { ...userData, ...noOwnTitles, ...ofThisRun } }),
  // These are reloaded each time before the account deletion pages open.
  userProfileReducer: ({ userInfo }) => ({ userInfo: { ...userInfo, productInfo: [], feedBackList: [] } }),
};
const textOf = <Name extends keyof RootState>(name: Name, slice: RootState[Name]) =>
  JSON.stringify(KEPT[name]?.(slice) ?? slice);

/** The stored record, with separate JSON for each slice so that a corrupt one can't spoil the others. */
type SliceTexts = { [Name in (typeof persistConfig.whitelist)[number]]?: string };

const RESTORED = 'slices of the last run';

type Reducer = (state: RootState | undefined, action: Action) => RootState;

export const withRestoredSlices =
  (reducer: Reducer): Reducer =>
  (state, action) =>
    action.type === RESTORED
      ? { ...state!, ...(action.payload as Partial<RootState>) }
      : reducer(state, action);

type PersistedStore = {
  getState(): RootState;
  dispatch(action: Action): unknown;
  subscribe(listener: () => void): () => void;
};

// Slow storage must not keep users out of the app.
const LONGEST_WAIT = 3000;

type Persistor = {
  /** Resolves when the app may start: the slices are restored, or storage is too slow. */
  restored: Promise<void>;
  isRestored(): boolean;
  /** Whether storage could be read in the end, however late. */
  read: Promise<boolean>;
  isRead(): boolean;
};

/** Restores the stored slices, then saves every change to them. */
export function persistStore(store: PersistedStore): Persistor {
  const { key, whitelist } = persistConfig;
  const atStart = store.getState();

  async function restore() {
    const texts: SliceTexts = { ...(readKept(key, await tryAgain(() => storage.get(key))) as SliceTexts) };
    const kept = Object.fromEntries(
      whitelist.map((name) => [name, inTodaysShape(atStart[name], readKept(name, texts[name]))]),
    ) as Partial<RootState>;
    // If storage was slow, the app has started without it, and the user may have made changes.
    const now = store.getState();
    const slices = whitelist.map((name) => [name, withKept(atStart[name], now[name], kept[name])]);
    store.dispatch({ type: RESTORED, payload: Object.fromEntries(slices) });

    let written: RootState = { ...atStart, ...kept };
    const write = () => {
      const state = store.getState();
      for (const name of whitelist)
        if (state[name] !== written[name]) texts[name] = textOf(name, state[name]);
      written = state;
      return JSON.stringify(texts);
    };
    const keepChanges = () => {
      const state = store.getState();
      if (whitelist.some((name) => state[name] !== written[name])) keepOnDevice(key, write);
    };
    store.subscribe(keepChanges);
    keepChanges();
  }

  let isRead = false;
  // Changes are saved only after a successful read, so that an unreadable record is never overwritten.
  const read = restore().then(() => (isRead = true), otherwise(false));
  const waitedEnough = new Promise<void>((resolve) => setTimeout(resolve, LONGEST_WAIT));
  let isOver = false;
  const over = Promise.race([read, waitedEnough]).then(() => {
    isOver = true;
  });
  return { restored: over, isRestored: () => isOver, read, isRead: () => isRead };
}
