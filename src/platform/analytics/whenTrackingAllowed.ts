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

/** Calls an analytics SDK once the user allows tracking, and not at all if they refuse. Errors are only logged. */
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

/** Ads wait until the user has decided about tracking, but are shown even if they refuse. */
export const useIsTrackingDecided = (): boolean =>
  useSyncExternalStore(choiceListeners.add, () => isTrackingAllowed() !== undefined);
