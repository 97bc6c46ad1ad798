import { getOtp, addListener } from 'react-native-otp-verify';
import { platformName } from './platformName';
import { callSdk } from './sdkErrors';
import type * as BrowserVersion from './smsReader';

const IS_ANDROID = platformName() === 'android';

export const start: typeof BrowserVersion.start = (listener) => {
  let stop = () => {};
  if (IS_ANDROID)
    callSdk(() => {
      const subscription = addListener((text) => {
        // Each `getOtp` call waits up to five minutes for one message. The SDK reports a timeout as a message, too.
        callSdk(getOtp);
        if (text !== 'Timeout Error.') listener(text);
      });
      stop = () => subscription.remove();
      return getOtp();
    });
  return () => stop();
};
