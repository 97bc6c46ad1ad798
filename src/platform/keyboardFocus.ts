import type { View } from 'react-native';

/** Whether somebody goes through what is inside with a keyboard. A press leaves the focus there as well, unmarked. */
export const hasKeyboardFocus = (view: View | null): boolean =>
  !!(view as Element | null)?.querySelector(':focus-visible');
