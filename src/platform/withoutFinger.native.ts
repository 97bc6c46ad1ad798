import type { NativeSyntheticEvent } from 'react-native';

export const isWithoutFinger = ({ nativeEvent }: NativeSyntheticEvent<object>): boolean =>
  !('touches' in nativeEvent);
