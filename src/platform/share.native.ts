import Share from 'react-native-share';
import { withFallback } from './sdkErrors';
import type * as BrowserVersion from './share';

export const share: typeof BrowserVersion.share = ({ url, ...request }) =>
  withFallback(async () => {
    // On Android, the SDK can only share images from the app's internal storage.
    const fileOptions = { url: url || undefined, useInternalStorage: true };
    // Closing the sheet isn't an error.
    const { success } = await Share.open({ ...request, ...fileOptions, failOnCancel: false });
    return success;
  }, false);
