import { getHash, getOtp, addListener } from 'react-native-otp-verify';
import type * as Browser from './smsReader';
import { platformName } from './platformName';
import { quietly } from './quietly';

const IS_ANDROID = platformName() === 'android';

export const hash: typeof Browser.hash = async () => {
  if (!IS_ANDROID) return '';
  const hashes = await getHash().catch(() => []);
  return hashes[0] ?? '';
};

export const start: typeof Browser.start = (listener) => {
  if (!IS_ANDROID) return () => undefined;
  const subscription = addListener((text) => {
    // The reader stops after a message, and after five minutes, which it reports as if that were one.
    quietly(getOtp);
    if (text !== 'Timeout Error.') listener(text);
  });
  quietly(getOtp);
  return () => subscription.remove();
};
