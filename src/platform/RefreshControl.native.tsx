import { RefreshControl as SystemControl } from 'react-native';
import { constant } from '@/theme/constant';
import type { RefreshControlProps } from './RefreshControl';

export const RefreshControl = ({ refreshing, onRefresh, ...scroller }: RefreshControlProps) => (
  <SystemControl
    {...scroller}
    refreshing={refreshing}
    onRefresh={onRefresh}
    tintColor={constant.LOADER_COLOR}
    colors={[constant.LOADER_COLOR]}
    progressBackgroundColor="#2E1E65"
  />
);
