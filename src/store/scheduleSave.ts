import { onAppStateChange } from '@/platform/appState';
import { storage } from '@/platform/storage';
import type { Action } from './cases';
import { parseSavedRecord } from './savedRecords';
import { saveOnDevice } from './saveOnDevice';

// Writes are batched: serialising long lists takes time, and users may like several titles in a row.
const WRITE_DELAY = 100;

const pendingWrites = new Map<string, () => string>();
const unreadKeys = new Set<string>();

/** Marks records that the device couldn't read, to keep them for the next start. */
export const protectUnreadRecords = (keys: readonly string[]): void =>
  keys.forEach((key) => unreadKeys.add(key));

const heldWrites = new Map<string, () => void>();
const noWrite = () => {};

/**
 * Call this while stored lists are being read. They will be merged with new entries, so they aren't written until the
 * returned function is called: the new entries alone would replace all of the old ones.
 */
export function holdWritesWhileReading(keys: readonly string[]): () => void {
  keys.forEach((key) => heldWrites.set(key, noWrite));
  return () => {
    const writes = [...heldWrites.values()];
    heldWrites.clear();
    writes.forEach((write) => write());
  };
}

/** Writes a text after a short pause, when `textOf` runs. Replaces one that is still waiting under the same key. */
export function scheduleSave(key: string, textOf: () => string): void {
  if (unreadKeys.has(key)) return;
  if (pendingWrites.size === 0) setTimeout(flushPendingWrites, WRITE_DELAY);
  pendingWrites.set(key, textOf);
}

const EVENTS_KEY = 'latestEvents';
let latestEvents: Action[] = [];
/** No user does more within the pause. Scripts may, but nobody closes the app on them. */
const MAX_EVENTS = 20;

/**
 * Stores an event at once, until the lists that it changed are written: the user may close the app right after liking a
 * title. A short text costs next to nothing.
 */
export function saveEvent(event: Action): void {
  if (latestEvents.length === MAX_EVENTS) return;
  latestEvents.push(event);
  void saveOnDevice([[EVENTS_KEY, JSON.stringify(latestEvents)]]);
}

/** The events from the last run whose lists were never written. */
export const readUnsavedEvents = async (): Promise<unknown> =>
  parseSavedRecord(EVENTS_KEY, await storage.get(EVENTS_KEY));

/** Writes everything that is still waiting. */
export function flushPendingWrites(): void {
  if (pendingWrites.size === 0) return;
  const pairs = [...pendingWrites].map(([key, textOf]) => [key, textOf()] as const);
  pendingWrites.clear();
  // The lists changed by these events may still be on hold.
  if (latestEvents.length > 0 && heldWrites.size === 0) {
    pairs.push([EVENTS_KEY, '[]']);
    latestEvents = [];
  }
  void saveOnDevice(pairs);
}

// The system may end an app in the background at any moment, without notice.
onAppStateChange((state) => {
  if (state !== 'active') flushPendingWrites();
});

/** Store middleware that saves records on the device. `keysAfter` has the keys to write after each event. */
export const createSaveMiddleware =
  <State>(keysAfter: Record<string, readonly string[]>, keptRecord: (state: State, key: string) => unknown) =>
  ({ getState }: { getState: () => State }) =>
  (next: (action: unknown) => unknown) =>
  (action: unknown) => {
    const result = next(action);
    const { type } = action as Action;
    for (const key of Object.hasOwn(keysAfter, type) ? keysAfter[type] : []) {
      // Data that a sign-out clears needn't be preserved for the next start.
      if (type === 'CLEAR_USER_TITLES') unreadKeys.delete(key);
      const write = () => {
        // The state right after this event: a request that fails a moment later must not clear the stored data.
        const state = getState();
        scheduleSave(key, () => JSON.stringify(keptRecord(state, key)));
      };
      if (heldWrites.has(key)) heldWrites.set(key, write);
      else write();
    }
    return result;
  };
