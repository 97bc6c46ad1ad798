import { useSyncExternalStore } from 'react';
import { AccessibilityInfo } from 'react-native';
import { listenerList } from '@/utils/listenerList';
import { orElse, quietly } from './quietly';

export const announce = (text: string): void => AccessibilityInfo.announceForAccessibility(text);

/** Waits until the current text has been read. Only iPhones would cut it short. */
export const announceNext = (text: string): void =>
  AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue: true });

/** Undefined until the phone has answered. */
let isOn: boolean | undefined;
const changes = listenerList();
function learn(news: boolean): void {
  isOn = news;
  changes.tell();
}
quietly(() => AccessibilityInfo.addEventListener('screenReaderChanged', learn));
void orElse(() => AccessibilityInfo.isScreenReaderEnabled(), false).then(learn);

export const useIsScreenReaderOn = (): boolean => useSyncExternalStore(changes.add, () => isOn === true);

export const isScreenReaderOff = (): boolean => isOn === false;

export const onScreenReaderChange = changes.add;
