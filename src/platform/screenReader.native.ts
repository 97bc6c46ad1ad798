import { useSyncExternalStore } from 'react';
import { AccessibilityInfo } from 'react-native';
import { createListenerList } from '@/utils/listenerList';
import { withFallback, callSdk } from './sdkErrors';

export const announce = (text: string): void => AccessibilityInfo.announceForAccessibility(text);

export const queueAnnouncement = (text: string): void =>
  AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue: true });

/** Whether a screen reader is on. Undefined until the phone has reported it. */
let isOn: boolean | undefined;
const changeListeners = createListenerList();
function setIsOn(newValue: boolean): void {
  isOn = newValue;
  changeListeners.notify();
}
callSdk(() => AccessibilityInfo.addEventListener('screenReaderChanged', setIsOn));
void withFallback(() => AccessibilityInfo.isScreenReaderEnabled(), false).then(setIsOn);

export const useIsScreenReaderOn = (): boolean =>
  useSyncExternalStore(changeListeners.add, () => isOn === true);

export const isScreenReaderOff = (): boolean => isOn === false;

export const onScreenReaderChange = changeListeners.add;
