import { getOtp, addListener } from 'react-native-otp-verify';
import { platformName } from './platformName';
import { ignoreErrors } from './sdkErrors';
import type * as BrowserVersion from './smsReader';

const IS_ANDROID = platformName() === 'android';

export const start: typeof BrowserVersion.start = (listener) => {
  let stop = () => {};
  if (IS_ANDROID)
    ignoreErrors(() => {
      const subscription = addListener((text) => {
        // The SDK stops reading after each message, and after five minutes. It reports that timeout as a message.
        ignoreErrors(getOtp);
        if (text !== 'Timeout Error.') listener(text);
      });
      stop = () => subscription.remove();
      return getOtp();
    });
  return () => stop();
};
