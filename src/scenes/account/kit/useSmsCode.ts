import { useEffect, useEffectEvent } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { platformName } from '@/platform/platformName';
import * as smsReader from '@/platform/smsReader';

/** Receives codes from text messages while the page is in front. Otherwise, the pages below would use them, too. */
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
