import { RefreshControl as ReactNativeRefreshControl } from 'react-native';
import { notifyPullToRefresh } from './retry';
import type { RefreshControlProps } from './RefreshControl';
import { color } from '@/theme/colors';

export const RefreshControl = ({ refreshing, onRefresh, ...scrollViewProps }: RefreshControlProps) => (
  <ReactNativeRefreshControl
    {...scrollViewProps}
    refreshing={refreshing}
    onRefresh={() => {
      onRefresh();
      notifyPullToRefresh();
    }}
    tintColor={color.loader}
    colors={[color.loader]}
    progressBackgroundColor={color.raisedButton}
  />
);
