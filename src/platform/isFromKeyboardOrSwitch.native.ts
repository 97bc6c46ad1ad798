import type { NativeSyntheticEvent } from 'react-native';

export const isFromKeyboardOrSwitch = ({ nativeEvent }: NativeSyntheticEvent<object>): boolean =>
  !('touches' in nativeEvent);
