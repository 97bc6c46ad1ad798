import { StyleSheet, View, type ViewStyle } from 'react-native';
import type { PulseProps } from './Pulse.native';

/** Not 0, because the page would look empty while everything is invisible. */
const MIN_OPACITY = 0.35;

/** Fades its content in and out in a loop. The browser runs the animation without JavaScript. */
export const Pulse = ({ children, style }: PulseProps) => (
  <View style={[styles.pulse, style]}>{children}</View>
);

const styles = StyleSheet.create({
  pulse: {
    animationKeyframes: { '0%, 100%': { opacity: MIN_OPACITY }, '16.67%': { opacity: 1 } },
    animationDuration: '3000ms',
    animationIterationCount: 'infinite',
    animationTimingFunction: 'ease-in-out',
  } as ViewStyle,
});
