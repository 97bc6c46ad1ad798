import type { ReactNode } from 'react';
import { Pressable, StyleSheet, type PressableProps, type StyleProp, type ViewStyle } from 'react-native';
import { touchMargin } from '@/platform/touchMargin';

export type TouchableProps = Omit<PressableProps, 'style' | 'children'> & {
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
  /**
   * A larger place to tap for what a button in or beside it does. Screen readers go by that button: as one element,
   * this would hide whatever it holds.
   */
  isShortcut?: boolean;
};

/** Whatever answers to a finger. It all dims alike, and is a button unless it says otherwise. */
export const Touchable = ({ isShortcut = false, style, children, ...touchable }: TouchableProps) => (
  <Pressable
    accessible={!isShortcut}
    tabIndex={isShortcut ? -1 : undefined}
    accessibilityRole={touchable.onPress && !isShortcut ? 'button' : undefined}
    style={({ pressed }) => [style, pressed && styles.pressed]}
    {...touchable}
  >
    {touchMargin(touchable.hitSlop)}
    {children}
  </Pressable>
);

const styles = StyleSheet.create({ pressed: { opacity: 0.7 } });
