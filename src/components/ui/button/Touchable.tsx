import type { ReactNode } from 'react';
import { Pressable, StyleSheet, type PressableProps, type StyleProp, type ViewStyle } from 'react-native';
import { renderTouchMargin } from '@/platform/touchMargin';
import { ignoreAccidentalTaps } from '@/utils/lastPress';

export type TouchableProps = Omit<PressableProps, 'style' | 'children'> & {
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
  /** For a touch area that does the same as a button inside or next to it. Screen readers only offer that button. */
  isExtraTouchArea?: boolean;
};

/**
 * The base of everything that users can tap. Dims while pressed, and has the role of a button by default. Screen
 * readers treat it as one element and read all text in it. VoiceOver can't reach anything inside, so further buttons
 * must be siblings, unless `isExtraTouchArea` is set.
 */
export function Touchable({ isExtraTouchArea = false, style, children, ...pressableProps }: TouchableProps) {
  const { onPress, accessibilityRole = onPress && !isExtraTouchArea ? 'button' : undefined } = pressableProps;
  // Browsers only support `aria-selected` on tabs and options, so buttons get `aria-pressed` instead.
  const ariaPressed = accessibilityRole === 'button' ? pressableProps['aria-selected'] : undefined;
  return (
    <Pressable
      accessible={!isExtraTouchArea}
      tabIndex={isExtraTouchArea ? -1 : undefined}
      style={({ pressed }) => [style, pressed && styles.pressed]}
      {...pressableProps}
      onPress={ignoreAccidentalTaps(onPress)}
      {...{ accessibilityRole, 'aria-pressed': ariaPressed }}
    >
      {renderTouchMargin(pressableProps.hitSlop)}
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({ pressed: { opacity: 0.7 } });
