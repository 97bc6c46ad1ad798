import { onAppStateChange } from '@/platform/appState';
import { storage } from '@/platform/storage';
import type { Action } from './cases';
import { parseSavedRecord } from './savedRecords';
import { saveOnDevice } from './saveOnDevice';

// Saves are batched: serialising long lists takes time, and users may like several titles in a row.
const SAVE_DELAY = 100;

const scheduledSaves = new Map<string, () => string>();
const unreadableKeys = new Set<string>();

/** Prevents saves of records that couldn't be read, so that the next launch can try again. */
export const protectUnreadableRecords = (keys: readonly string[]): void =>
  keys.forEach((key) => unreadableKeys.add(key));

const heldSaves = new Map<string, () => void>();
const noop = () => {};

/**
 * Holds saves of lists that are still being read, because new entries alone would overwrite the saved ones. Call the
 * returned function once both are merged.
 */
export function holdSavesWhileReading(keys: readonly string[]): () => void {
  keys.forEach((key) => heldSaves.set(key, noop));
  return () => {
    const saves = [...heldSaves.values()];
    heldSaves.clear();
    saves.forEach((save) => save());
  };
}

/** Replaces a save that is already scheduled for the same key. `getText` only runs just before the save. */
export function scheduleSave(key: string, getText: () => string): void {
  if (unreadableKeys.has(key)) return;
  if (scheduledSaves.size === 0) setTimeout(flushScheduledSaves, SAVE_DELAY);
  scheduledSaves.set(key, getText);
}

const ACTIONS_KEY = 'latestEvents';
let actionsToReplay: Action[] = [];
/** Users only reach this limit while the lists can't be saved. */
const MAX_ACTIONS = 20;

/**
 * Saves an action immediately, because the user may close the app before the lists that it changed are saved. Unlike
 * the lists, the actions are short and quick to save.
 */
export function saveAction(action: Action): void {
  if (actionsToReplay.length === MAX_ACTIONS) return;
  actionsToReplay.push(action);
  void saveOnDevice([[ACTIONS_KEY, JSON.stringify(actionsToReplay)]]);
}

/** Reads the actions whose changes may not have been saved before the app closed. They have to be dispatched again. */
export const readActionsToReplay = async (): Promise<unknown> =>
  parseSavedRecord(ACTIONS_KEY, await storage.get(ACTIONS_KEY));

export function flushScheduledSaves(): void {
  if (scheduledSaves.size === 0) return;
  const pairs = [...scheduledSaves].map(([key, getText]) => [key, getText()] as const);
  scheduledSaves.clear();
  // Keep the actions while saves of the lists that they changed are held.
  if (actionsToReplay.length > 0 && heldSaves.size === 0) {
    pairs.push([ACTIONS_KEY, '[]']);
    actionsToReplay = [];
  }
  void saveOnDevice(pairs);
}

// The system may end an app in the background at any moment, without notice.
onAppStateChange((state) => {
  if (state !== 'active') flushScheduledSaves();
});

/** Store middleware that saves records on the device. `keysByAction` lists the keys to save after each action. */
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
      // A sign-out clears this data anyway, so an unreadable record no longer needs protection.
      if (type === 'CLEAR_USER_TITLES') unreadableKeys.delete(key);
      const save = () => {
        // Read the state now, not when the text is saved: a request that fails in between must not clear the saved
        // data.
        const state = getState();
        scheduleSave(key, () => JSON.stringify(getRecord(state, key)));
      };
      if (heldSaves.has(key)) heldSaves.set(key, save);
      else save();
    }
    return result;
  };
