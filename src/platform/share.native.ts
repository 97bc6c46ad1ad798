import Share from 'react-native-share';
import type * as Browser from './share';

export const share: typeof Browser.share = ({ url, ...request }) =>
  // Android lets other apps read a shared picture only where the app itself keeps its files.
  Share.open({ ...request, url: url || undefined, useInternalStorage: true }).then(
    ({ success }) => success,
    () => false,
  );
