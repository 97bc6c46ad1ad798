import type { NativeSyntheticEvent } from 'react-native';

// Touch events have a list of touches. Events from a keyboard or switch don't.
export const isFromKeyboardOrSwitch = ({ nativeEvent }: NativeSyntheticEvent<object>): boolean =>
  !('touches' in nativeEvent);
