import { onAppStateChange } from '@/platform/appState';
import { storage } from '@/platform/storage';
import type { Action } from './cases';
import { parseSavedRecord } from './savedRecords';
import { saveOnDevice } from './saveOnDevice';

// Writes are batched: serialising long lists takes time, and users may like several titles in a row.
const WRITE_DELAY = 100;

const scheduledWrites = new Map<string, () => string>();
const unreadableKeys = new Set<string>();

/** Prevents writes to records that couldn't be read, so that the next launch can try again. */
export const protectUnreadableRecords = (keys: readonly string[]): void =>
  keys.forEach((key) => unreadableKeys.add(key));

const writesAfterReading = new Map<string, () => void>();
const noop = () => {};

/**
 * Delays writes to lists that are still being read, because new entries alone would overwrite the saved ones. Call the
 * returned function once both are merged.
 */
export function delayWritesWhileReading(keys: readonly string[]): () => void {
  keys.forEach((key) => writesAfterReading.set(key, noop));
  return () => {
    const writes = [...writesAfterReading.values()];
    writesAfterReading.clear();
    writes.forEach((write) => write());
  };
}

/** Schedules a write, which replaces a scheduled one for the same key. `getText` only runs just before the write. */
export function scheduleSave(key: string, getText: () => string): void {
  if (unreadableKeys.has(key)) return;
  if (scheduledWrites.size === 0) setTimeout(flushScheduledWrites, WRITE_DELAY);
  scheduledWrites.set(key, getText);
}

const ACTIONS_KEY = 'latestEvents';
let latestActions: Action[] = [];
/** More than users can do between two writes. */
const MAX_ACTIONS = 20;

/**
 * Saves an action immediately, because the user may close the app before the lists that it changed are written. Unlike
 * the lists, the actions are short and quick to write.
 */
export function saveAction(action: Action): void {
  if (latestActions.length === MAX_ACTIONS) return;
  latestActions.push(action);
  void saveOnDevice([[ACTIONS_KEY, JSON.stringify(latestActions)]]);
}

/** Reads the actions whose changes the last run may not have written, so that they can run again. */
export const readActionsToReplay = async (): Promise<unknown> =>
  parseSavedRecord(ACTIONS_KEY, await storage.get(ACTIONS_KEY));

/** Runs all scheduled writes now. */
export function flushScheduledWrites(): void {
  if (scheduledWrites.size === 0) return;
  const pairs = [...scheduledWrites].map(([key, getText]) => [key, getText()] as const);
  scheduledWrites.clear();
  // Keep the actions while writes to the lists that they changed are delayed.
  if (latestActions.length > 0 && writesAfterReading.size === 0) {
    pairs.push([ACTIONS_KEY, '[]']);
    latestActions = [];
  }
  void saveOnDevice(pairs);
}

// The system may end an app in the background at any moment, without notice.
onAppStateChange((state) => {
  if (state !== 'active') flushScheduledWrites();
});

/** Store middleware that saves records on the device. `keysByAction` lists the keys to write after each action. */
export const createSaveMiddleware =
  <State>(
    keysByAction: Record<string, readonly string[]>,
    getRecord: (state: State, key: string) => unknown,
  ) =>
  ({ getState }: { getState: () => State }) =>
  (next: (action: unknown) => unknown) =>
  (action: unknown) => {
    const result = next(action);
    const { type } = action as Action;
    for (const key of Object.hasOwn(keysByAction, type) ? keysByAction[type] : []) {
      // Data that a sign-out clears needn't be preserved for the next launch.
      if (type === 'CLEAR_USER_TITLES') unreadableKeys.delete(key);
      const write = () => {
        // Read the state now, not when the text is written: a request that fails in between must not clear the saved
        // data.
        const state = getState();
        scheduleSave(key, () => JSON.stringify(getRecord(state, key)));
      };
      if (writesAfterReading.has(key)) writesAfterReading.set(key, write);
      else write();
    }
    return result;
  };
