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
 * What of the global store outlives the app's run, and where it lies on the device. A new setting belongs here: these
 * slices are back before any page is drawn.
 */
const persistConfig = {
  key: 'root',
  whitelist: ['likeMovie', 'movieOrShowWatchList', 'userProfileReducer', 'adsReducer', 'userDataReducer'],
} as const;

const idsOf = (titles: TitleRecord[]) => titles.map(({ _id, strimzo_id }) => ({ _id, strimzo_id }));

/** What the device keeps of a slice, where that is less. The person's titles lie with the profile of the context store. */
const KEPT: { [Name in keyof RootState]?: (slice: RootState[Name]) => object } = {
  likeMovie: ({ likeorShowMovie }) => ({ likeorShowMovie: idsOf(likeorShowMovie) }),
  movieOrShowWatchList: ({ MovieOrShowWatclist }) => ({ MovieOrShowWatclist: idsOf(MovieOrShowWatclist) }),
  userDataReducer: ({ userData }) => ({ userData: { ...userData, ...noOwnTitles, ...ofThisRun } }),
  // What the pages of account deletion say is loaded each time before they open.
  userProfileReducer: ({ userInfo }) => ({ userInfo: { ...userInfo, productInfo: [], feedBackList: [] } }),
};
const textOf = <Name extends keyof RootState>(name: Name, slice: RootState[Name]) =>
  JSON.stringify(KEPT[name]?.(slice) ?? slice);

/** The record under that key: one JSON text for each slice, so that a spoilt one does not spoil the others. */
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

// A device that does not answer must not keep anybody out of the app.
const LONGEST_WAIT = 3000;

type Persistor = {
  /** The app may start: the slices are back, or the device takes too long. */
  restored: Promise<void>;
  isRestored(): boolean;
  /** Whether the device has said in the end what it keeps, however late. */
  read: Promise<boolean>;
  isRead(): boolean;
};

/** Brings the kept slices back, and from then on keeps every change of them. */
export function persistStore(store: PersistedStore): Persistor {
  const { key, whitelist } = persistConfig;
  const atStart = store.getState();

  async function restore() {
    const texts: SliceTexts = { ...(readKept(key, await tryAgain(() => storage.get(key))) as SliceTexts) };
    const kept = Object.fromEntries(
      whitelist.map((name) => [name, inTodaysShape(atStart[name], readKept(name, texts[name]))]),
    ) as Partial<RootState>;
    // When the answer took long, the app has started without it, and somebody may have done something meanwhile.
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
  // A record that could not be read is not written over either: the changes are watched only after the reading.
  const read = restore().then(() => (isRead = true), otherwise(false));
  const waitedEnough = new Promise<void>((resolve) => setTimeout(resolve, LONGEST_WAIT));
  let isOver = false;
  const over = Promise.race([read, waitedEnough]).then(() => {
    isOver = true;
  });
  return { restored: over, isRestored: () => isOver, read, isRead: () => isRead };
}
