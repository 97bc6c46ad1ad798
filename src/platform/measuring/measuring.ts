import { useSyncExternalStore } from 'react';
import { listenerList } from '@/utils/listenerList';
import { platformName } from '../platformName';
import { quietly } from '../quietly';

let answer: boolean | undefined;
let waiting: (() => unknown)[] = [];
const answers = listenerList();

/** Whether the user has agreed to tracking. Undefined until their answer is known. Only iOS asks. */
export const mayMeasure = (): boolean | undefined => answer ?? (platformName() === 'ios' ? undefined : true);

/**
 * Calls an analytics SDK, whose failures don't affect the app. Calls wait until the user has answered, and are dropped
 * if they refuse.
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

/** Whether the user has answered or needn't be asked. Ads track users too, but also show after a refusal. */
export const useHasAnswered = (): boolean =>
  useSyncExternalStore(answers.add, () => mayMeasure() !== undefined);
