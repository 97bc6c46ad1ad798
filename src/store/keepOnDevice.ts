import { onAppStateChange } from '@/platform/appState';
import { storage } from '@/platform/storage';
import type { Action } from './cases';
import { readKept } from './keptRecords';
import { storeTexts } from './storeTexts';

// Writes are batched: serialising long lists takes time, and users may like several titles in a row.
const PAUSE = 100;

const waiting = new Map<string, () => string>();
const unread = new Set<string>();

/** Marks records that the device couldn't read, to keep them for the next start. */
export const leaveUnread = (keys: readonly string[]): void => keys.forEach((key) => unread.add(key));

const beingRead = new Map<string, () => void>();
const nothingNew = () => {};

/**
 * Call this while stored lists are being read. They will be merged with new entries, so they aren't written until the
 * returned function is called: the new entries alone would replace all of the old ones.
 */
export function holdWhileRead(keys: readonly string[]): () => void {
  keys.forEach((key) => beingRead.set(key, nothingNew));
  return () => {
    const writes = [...beingRead.values()];
    beingRead.clear();
    writes.forEach((write) => write());
  };
}

/** Writes a text after a short pause, when `textOf` runs. Replaces one that is still waiting under the same key. */
export function keepOnDevice(key: string, textOf: () => string): void {
  if (unread.has(key)) return;
  if (waiting.size === 0) setTimeout(writeWaiting, PAUSE);
  waiting.set(key, textOf);
}

const EVENTS_KEY = 'latestEvents';
let latestEvents: Action[] = [];
/** No user does more within the pause. Scripts may, but nobody closes the app on them. */
const MOST_EVENTS = 20;

/**
 * Stores an event at once, until the lists that it changed are written: the user may close the app right after liking a
 * title. A short text costs next to nothing.
 */
export function keepEvent(event: Action): void {
  if (latestEvents.length === MOST_EVENTS) return;
  latestEvents.push(event);
  void storeTexts([[EVENTS_KEY, JSON.stringify(latestEvents)]]);
}

/** The events from the last run whose lists were never written. */
export const lostEvents = async (): Promise<unknown> => readKept(EVENTS_KEY, await storage.get(EVENTS_KEY));

/** Writes everything that is still waiting. */
export function writeWaiting(): void {
  if (waiting.size === 0) return;
  const pairs = [...waiting].map(([key, textOf]) => [key, textOf()] as const);
  waiting.clear();
  // The lists changed by these events may still be on hold.
  if (latestEvents.length > 0 && beingRead.size === 0) {
    pairs.push([EVENTS_KEY, '[]']);
    latestEvents = [];
  }
  void storeTexts(pairs);
}

// The system may end an app in the background at any moment, without notice.
onAppStateChange((state) => {
  if (state !== 'active') writeWaiting();
});

/** Store middleware that saves records on the device. `keysAfter` has the keys to write after each event. */
export const deviceKeeper =
  <State>(keysAfter: Record<string, readonly string[]>, keptRecord: (state: State, key: string) => unknown) =>
  ({ getState }: { getState: () => State }) =>
  (next: (action: unknown) => unknown) =>
  (action: unknown) => {
    const result = next(action);
    const { type } = action as Action;
    for (const key of Object.hasOwn(keysAfter, type) ? keysAfter[type] : []) {
      // Data that a sign-out clears needn't be preserved for the next start.
      if (type === 'FORGET_OWN_TITLES') unread.delete(key);
      const write = () => {
        // The state right after this event: a request that fails a moment later must not clear the stored data.
        const state = getState();
        keepOnDevice(key, () => JSON.stringify(keptRecord(state, key)));
      };
      if (beingRead.has(key)) beingRead.set(key, write);
      else write();
    }
    return result;
  };
