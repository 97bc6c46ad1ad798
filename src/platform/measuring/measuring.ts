import { useSyncExternalStore } from 'react';
import { listenerList } from '@/utils/listenerList';
import { platformName } from '../platformName';
import { quietly } from '../quietly';

let answer: boolean | undefined;
let waiting: (() => unknown)[] = [];
const answers = listenerList();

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
  answers.tell();
}

/** Whether the person has answered, or need not be asked. Ads measure too, but show after a "no" as well. */
export const useHasAnswered = (): boolean =>
  useSyncExternalStore(answers.add, () => mayMeasure() !== undefined);
