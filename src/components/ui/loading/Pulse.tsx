import { StyleSheet, View, type ViewStyle } from 'react-native';
import type { PulseProps } from './Pulse.native';

/** Without any of it in sight, a page would look empty. */
const FAINTEST = 0.35;

/** Lets its content fade in and out for as long as it shows. The browser does it by itself. */
export const Pulse = ({ children, style }: PulseProps) => (
  <View style={[styles.pulse, style]}>{children}</View>
);

const styles = StyleSheet.create({
  pulse: {
    animationKeyframes: { '0%, 100%': { opacity: FAINTEST }, '16.67%': { opacity: 1 } },
    animationDuration: '3000ms',
    animationIterationCount: 'infinite',
    animationTimingFunction: 'ease-in-out',
  } as ViewStyle,
});
