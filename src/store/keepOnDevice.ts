import { onAppStateChange } from '@/platform/appState';
import { storage } from '@/platform/storage';
import type { Action } from './cases';
import { readKept } from './keptRecords';
import { storeTexts } from './storeTexts';

// Long lists take a while to write out, and a person who likes three titles in a row should not wait three times.
const PAUSE = 100;

const waiting = new Map<string, () => string>();
const unread = new Set<string>();

/** The device would not say what it keeps under these keys. Nothing is written there: the next start may be luckier. */
export const leaveUnread = (keys: readonly string[]): void => keys.forEach((key) => unread.add(key));

const beingRead = new Map<string, () => void>();
const nothingNew = () => {};

/**
 * What the device keeps of these lists is still on its way, and joins what comes to them meanwhile. Until the end, which
 * this gives, they are not written: the new entries alone would replace all of the old ones.
 */
export function holdWhileRead(keys: readonly string[]): () => void {
  keys.forEach((key) => beingRead.set(key, nothingNew));
  return () => {
    const writes = [...beingRead.values()];
    beingRead.clear();
    writes.forEach((write) => write());
  };
}

/** Writes the text a moment later, when `textOf` runs. What comes for the same key until then takes its place. */
export function keepOnDevice(key: string, textOf: () => string): void {
  if (unread.has(key)) return;
  if (waiting.size === 0) setTimeout(writeWaiting, PAUSE);
  waiting.set(key, textOf);
}

const EVENTS_KEY = 'latestEvents';
let latestEvents: Action[] = [];
/** Nobody does more within the pause. A program that does so has no app closed under it. */
const MOST_EVENTS = 20;

/**
 * Keeps an event at once, until the lists that it has changed are written out: the app can be closed under the very
 * finger that has liked a title. A short text costs next to nothing.
 */
export function keepEvent(event: Action): void {
  if (latestEvents.length === MOST_EVENTS) return;
  latestEvents.push(event);
  void storeTexts([[EVENTS_KEY, JSON.stringify(latestEvents)]]);
}

/** The events that the last run has kept and whose lists it could not write any more. */
export const lostEvents = async (): Promise<unknown> => readKept(EVENTS_KEY, await storage.get(EVENTS_KEY));

/** Writes what still waits for it. */
export function writeWaiting(): void {
  if (waiting.size === 0) return;
  const pairs = [...waiting].map(([key, textOf]) => [key, textOf()] as const);
  waiting.clear();
  // The lists that they have changed may still have to wait.
  if (latestEvents.length > 0 && beingRead.size === 0) {
    pairs.push([EVENTS_KEY, '[]']);
    latestEvents = [];
  }
  void storeTexts(pairs);
}

// An app in the background can be ended at any moment, without another word.
onAppStateChange((state) => {
  if (state !== 'active') writeWaiting();
});

/** A store's extension that keeps records on the device: after which event, under which keys. */
export const deviceKeeper =
  <State>(keysAfter: Record<string, readonly string[]>, keptRecord: (state: State, key: string) => unknown) =>
  ({ getState }: { getState: () => State }) =>
  (next: (action: unknown) => unknown) =>
  (action: unknown) => {
    const result = next(action);
    const { type } = action as Action;
    for (const key of Object.hasOwn(keysAfter, type) ? keysAfter[type] : []) {
      // What a sign-out takes away need not be spared for the next start.
      if (type === 'FORGET_OWN_TITLES') unread.delete(key);
      const write = () => {
        // The state as this event left it: a request that fails a moment later must not empty what the device keeps.
        const state = getState();
        keepOnDevice(key, () => JSON.stringify(keptRecord(state, key)));
      };
      if (beingRead.has(key)) beingRead.set(key, write);
      else write();
    }
    return result;
  };
