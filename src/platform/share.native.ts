import Share from 'react-native-share';
import { orElse } from './quietly';
import type * as Browser from './share';

export const share: typeof Browser.share = ({ url, ...request }) =>
  orElse(async () => {
    // Android lets other apps read a shared picture only where the app itself keeps its files.
    const files = { url: url || undefined, useInternalStorage: true };
    // Whoever closes the sheet has done nothing wrong.
    const { success } = await Share.open({ ...request, ...files, failOnCancel: false });
    return success;
  }, false);
