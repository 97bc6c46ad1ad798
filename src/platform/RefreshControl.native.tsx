import { RefreshControl as SystemControl } from 'react-native';
import { tellOfPull } from './askAgain';
import type { RefreshControlProps } from './RefreshControl';
import { color } from '@/theme/colors';

export const RefreshControl = ({ refreshing, onRefresh, ...scroller }: RefreshControlProps) => (
  <SystemControl
    {...scroller}
    refreshing={refreshing}
    onRefresh={() => {
      onRefresh();
      tellOfPull();
    }}
    tintColor={color.loader}
    colors={[color.loader]}
    progressBackgroundColor={color.raisedButton}
  />
);
