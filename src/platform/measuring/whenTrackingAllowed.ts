import { useSyncExternalStore } from 'react';
import { createListenerList } from '@/utils/listenerList';
import { platformName } from '../platformName';
import { ignoreErrors } from '../sdkErrors';

let answer: boolean | undefined;
let pendingCalls: (() => unknown)[] = [];
const answerListeners = createListenerList();

/** Whether the user has agreed to tracking. Undefined until their answer is known. Only iOS asks. */
export const isTrackingAllowed = (): boolean | undefined =>
  answer ?? (platformName() === 'ios' ? undefined : true);

/**
 * Calls an analytics SDK, whose failures don't affect the app. Calls wait until the user has answered, and are dropped
 * if they refuse.
 */
export function whenTrackingAllowed(call: () => unknown): void {
  const isAllowed = isTrackingAllowed();
  if (isAllowed) ignoreErrors(call);
  else if (isAllowed === undefined) pendingCalls.push(call);
}

export function setTrackingAllowed(isAllowed: boolean): void {
  answer = isAllowed;
  const calls = pendingCalls;
  pendingCalls = [];
  if (isAllowed) calls.forEach(ignoreErrors);
  answerListeners.notify();
}

/** Whether the user has answered or needn't be asked. Ads track users too, but also show after a refusal. */
export const useIsTrackingDecided = (): boolean =>
  useSyncExternalStore(answerListeners.add, () => isTrackingAllowed() !== undefined);
