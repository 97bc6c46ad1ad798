import type { NativeSyntheticEvent } from 'react-native';

/** Whether the focus or a press came from a key or a switch, and not from a finger or a mouse. */
export const isWithoutFinger = ({ target }: NativeSyntheticEvent<object>): boolean =>
  (target as unknown as Element).matches(':focus-visible');
