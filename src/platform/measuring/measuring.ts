import { useSyncExternalStore } from 'react';
import { platformName } from '../platformName';
import { quietly } from '../quietly';

let answer: boolean | undefined;
let waiting: (() => unknown)[] = [];
const watchers = new Set<() => void>();

/** What the person has said about being measured; nothing until they have been asked. Only iOS asks. */
export const mayMeasure = (): boolean | undefined => answer ?? (platformName() === 'ios' ? undefined : true);

/**
 * Makes a call to a measuring service, whose failure is nothing to the app. Before the person's answer the call waits,
 * and after a "no" it is dropped.
 */
export function measure(call: () => unknown): void {
  const isAllowed = mayMeasure();
  if (isAllowed) quietly(call);
  else if (isAllowed === undefined) waiting.push(call);
}

export function setMayMeasure(isAllowed: boolean): void {
  answer = isAllowed;
  const calls = waiting;
  waiting = [];
  if (isAllowed) calls.forEach(quietly);
  watchers.forEach((watch) => watch());
}

function watch(watcher: () => void) {
  watchers.add(watcher);
  return () => void watchers.delete(watcher);
}

/** Whether the person has answered, or need not be asked. Ads measure too, but show after a "no" as well. */
export const useHasAnswered = (): boolean => useSyncExternalStore(watch, () => mayMeasure() !== undefined);
