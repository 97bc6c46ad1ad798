import type { View } from 'react-native';

/** Phones tell of their screen reader alone; see `screenReader`. */
export const hasKeyboardFocus = (_view: View | null): boolean => false;
