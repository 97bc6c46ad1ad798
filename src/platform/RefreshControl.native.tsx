import { RefreshControl as SystemControl } from 'react-native';
import type { RefreshControlProps } from './RefreshControl';

export const RefreshControl = ({ refreshing, onRefresh, ...scroller }: RefreshControlProps) => (
  <SystemControl
    {...scroller}
    refreshing={refreshing}
    onRefresh={onRefresh}
    tintColor="#03F87E"
    colors={['#03F87E']}
    progressBackgroundColor="#2E1E65"
  />
);
