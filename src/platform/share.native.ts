import Share from 'react-native-share';
import { withFallback } from './sdkErrors';
import type * as Browser from './share';

export const share: typeof Browser.share = ({ url, ...request }) =>
  withFallback(async () => {
    // On Android, other apps can only read a shared picture from the app's internal storage.
    const files = { url: url || undefined, useInternalStorage: true };
    // Closing the sheet isn't an error.
    const { success } = await Share.open({ ...request, ...files, failOnCancel: false });
    return success;
  }, false);
