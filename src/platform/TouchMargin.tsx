import { View, type TouchableOpacityProps } from 'react-native';

/** The room around a small button that belongs to it. A browser knows no `hitSlop`, so something has to lie there. */
export function TouchMargin({ size }: { size: TouchableOpacityProps['hitSlop'] }) {
  if (!size) return null;
  const {
    top = 0,
    right = 0,
    bottom = 0,
    left = 0,
  } = typeof size === 'number' ? { top: size, right: size, bottom: size, left: size } : size;
  return <View style={{ position: 'absolute', top: -top, right: -right, bottom: -bottom, left: -left }} />;
}
