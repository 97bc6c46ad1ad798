import Share from 'react-native-share';
import type * as Browser from './share';

export const share: typeof Browser.share = ({ url, ...request }) =>
  Share.open({ ...request, url: url || undefined }).then(
    ({ success }) => success,
    () => false,
  );
