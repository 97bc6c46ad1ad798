import { useSyncExternalStore } from 'react';
import { AccessibilityInfo } from 'react-native';
import { createListenerList } from '@/utils/listenerList';
import { withFallback, ignoreErrors } from './sdkErrors';

export const announce = (text: string): void => AccessibilityInfo.announceForAccessibility(text);

/** Waits until the current text has been read. Only iPhones would cut it short. */
export const queueAnnouncement = (text: string): void =>
  AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue: true });

/** Undefined until the phone has answered. */
let isOn: boolean | undefined;
const changes = createListenerList();
function setIsOn(news: boolean): void {
  isOn = news;
  changes.notify();
}
ignoreErrors(() => AccessibilityInfo.addEventListener('screenReaderChanged', setIsOn));
void withFallback(() => AccessibilityInfo.isScreenReaderEnabled(), false).then(setIsOn);

export const useIsScreenReaderOn = (): boolean => useSyncExternalStore(changes.add, () => isOn === true);

export const isScreenReaderOff = (): boolean => isOn === false;

export const onScreenReaderChange = changes.add;
