import { useEffect, useEffectEvent } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { platformName } from '@/platform/platformName';
import * as smsReader from '@/platform/smsReader';

/** Hears codes that arrive by text message while the page is in front. Pages below would take them for their own. */
export function useSmsCode(onCode: (code: string) => void): void {
  const isInFront = useIsFocused();
  const messageArrived = useEffectEvent((text: string) => {
    const code = /\d{6}/.exec(text)?.[0];
    if (code) onCode(code);
  });
  useEffect(() => {
    if (!isInFront || platformName() !== 'android') return undefined;
    return smsReader.start((text) => messageArrived(text));
  }, [isInFront]);
}
