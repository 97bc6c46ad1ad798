import type { NativeSyntheticEvent } from 'react-native';

// Only touch events list their touches.
export const isFromKeyboardOrSwitch = ({ nativeEvent }: NativeSyntheticEvent<object>): boolean =>
  !('touches' in nativeEvent);
