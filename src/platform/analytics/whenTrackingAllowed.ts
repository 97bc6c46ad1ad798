import { useSyncExternalStore } from 'react';
import { createListenerList } from '@/utils/listenerList';
import { platformName } from '../platformName';
import { callSdk } from '../sdkErrors';

let userChoice: boolean | undefined;
let pendingCalls: (() => unknown)[] = [];
const choiceListeners = createListenerList();

/** Whether the user allows tracking. Undefined until they have decided. Only iOS asks them. */
export const isTrackingAllowed = (): boolean | undefined =>
  userChoice ?? (platformName() === 'ios' ? undefined : true);

/**
 * Runs a call to an analytics SDK once the user allows tracking, or drops it if they refuse. Errors are only logged.
 */
export function whenTrackingAllowed(call: () => unknown): void {
  const isAllowed = isTrackingAllowed();
  if (isAllowed) callSdk(call);
  else if (isAllowed === undefined) pendingCalls.push(call);
}

export function setTrackingAllowed(isAllowed: boolean): void {
  userChoice = isAllowed;
  const calls = pendingCalls;
  pendingCalls = [];
  if (isAllowed) calls.forEach(callSdk);
  choiceListeners.notify();
}

/**
 * Whether the user has allowed or refused tracking, or doesn't need to decide. Ads wait for the decision, but are shown
 * either way.
 */
export const useIsTrackingDecided = (): boolean =>
  useSyncExternalStore(choiceListeners.add, () => isTrackingAllowed() !== undefined);
