import type { NativeSyntheticEvent } from 'react-native';

/** Whether a focus or press event came from a keyboard or switch, and not from a finger or mouse. */
export const isFromKeyboardOrSwitch = ({ target }: NativeSyntheticEvent<object>): boolean =>
  (target as unknown as Element).matches(':focus-visible');
