import { getOtp, addListener } from 'react-native-otp-verify';
import { platformName } from './platformName';
import { quietly } from './quietly';
import type * as Browser from './smsReader';

const IS_ANDROID = platformName() === 'android';

export const start: typeof Browser.start = (listener) => {
  let stop = () => {};
  if (IS_ANDROID)
    quietly(() => {
      const subscription = addListener((text) => {
        // The reader stops after each message, and after five minutes, which it also reports as a message.
        quietly(getOtp);
        if (text !== 'Timeout Error.') listener(text);
      });
      stop = () => subscription.remove();
      return getOtp();
    });
  return () => stop();
};
