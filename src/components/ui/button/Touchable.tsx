import type { ReactNode } from 'react';
import { Pressable, StyleSheet, type PressableProps, type StyleProp, type ViewStyle } from 'react-native';
import { touchMargin } from '@/platform/touchMargin';
import { whenMeant } from '@/utils/lastPress';

export type TouchableProps = Omit<PressableProps, 'style' | 'children'> & {
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
  /** A larger place to tap for what a button in or beside it does. Screen readers go by that button alone. */
  isShortcut?: boolean;
};

/**
 * Whatever answers to a finger. It all dims alike, and is a button unless it says otherwise. A screen reader stops at it
 * once and says all words in it. An iPhone finds nothing else in there, so further buttons lie beside it.
 */
export function Touchable({ isShortcut = false, style, children, ...touchable }: TouchableProps) {
  const { onPress, accessibilityRole = onPress && !isShortcut ? 'button' : undefined } = touchable;
  // Browsers say "selected" of tabs and options alone.
  const isPressed = accessibilityRole === 'button' ? touchable['aria-selected'] : undefined;
  return (
    <Pressable
      accessible={!isShortcut}
      tabIndex={isShortcut ? -1 : undefined}
      style={({ pressed }) => [style, pressed && styles.pressed]}
      {...touchable}
      onPress={whenMeant(onPress)}
      {...{ accessibilityRole, 'aria-pressed': isPressed }}
    >
      {touchMargin(touchable.hitSlop)}
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({ pressed: { opacity: 0.7 } });
