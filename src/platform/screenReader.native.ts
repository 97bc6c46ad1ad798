import { useEffect, useState } from 'react';
import { AccessibilityInfo } from 'react-native';

export const announce = (text: string): void => AccessibilityInfo.announceForAccessibility(text);

export function useIsScreenReaderOn(): boolean {
  const [isOn, setIsOn] = useState(false);
  useEffect(() => {
    AccessibilityInfo.isScreenReaderEnabled().then(setIsOn, () => {});
    const subscription = AccessibilityInfo.addEventListener('screenReaderChanged', setIsOn);
    return () => subscription.remove();
  }, []);
  return isOn;
}
