import { useEffect, useEffectEvent } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { platformName } from '@/platform/platformName';
import * as smsReader from '@/platform/smsReader';

/**
 * On Android, reads codes from text messages, but only while the page is in front. Otherwise, pages underneath it would
 * submit the same code, too.
 */
export function useSmsCode(onCode: (code: string) => void): void {
  const isFocused = useIsFocused();
  const handleMessage = useEffectEvent((text: string) => {
    const code = /\d{6}/.exec(text)?.[0];
    if (code) onCode(code);
  });
  useEffect(() => {
    if (!isFocused || platformName() !== 'android') return undefined;
    return smsReader.start((text) => handleMessage(text));
  }, [isFocused]);
}
