import { RefreshControl as SystemControl } from 'react-native';
import { reportPullToRefresh } from './retry';
import type { RefreshControlProps } from './RefreshControl';
import { color } from '@/theme/colors';

export const RefreshControl = ({ refreshing, onRefresh, ...scroller }: RefreshControlProps) => (
  <SystemControl
    {...scroller}
    refreshing={refreshing}
    onRefresh={() => {
      onRefresh();
      reportPullToRefresh();
    }}
    tintColor={color.loader}
    colors={[color.loader]}
    progressBackgroundColor={color.raisedButton}
  />
);
