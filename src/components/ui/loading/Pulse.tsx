import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

export type PulseProps = { children: ReactNode; style?: StyleProp<ViewStyle> };

/** Not 0, because the page would look empty while everything is invisible. */
const MIN_OPACITY = 0.35;

/** Fades its content in and out in a loop. The browser runs the animation without JavaScript. */
export const Pulse = ({ children, style }: PulseProps) => (
  <View style={[styles.pulse, style]}>{children}</View>
);

const styles = StyleSheet.create({
  pulse: {
    // Fades in for half a second, and out for two and a half.
    animationKeyframes: { '0%, 100%': { opacity: MIN_OPACITY }, '16.67%': { opacity: 1 } },
    animationDuration: '3000ms',
    animationIterationCount: 'infinite',
    animationTimingFunction: 'ease-in-out',
  } as ViewStyle,
});
