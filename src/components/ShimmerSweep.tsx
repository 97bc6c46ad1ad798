import { useState, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

export type ShimmerSweepProps = { children: ReactNode; style?: StyleProp<ViewStyle> };

const PAUSE = 200;
const CYCLE = PAUSE + 2550;

/**
 * Carries its content from beyond the left edge of its parent to beyond the right one, again and again. The browser
 * does it by itself, so a page full of skeletons leaves the script free to load what they stand for.
 */
export function ShimmerSweep({ children, style }: ShimmerSweepProps) {
  // All sweeps count from the same moment, whenever they appear.
  const [animationDelay] = useState(() => `-${Math.round(performance.now()) % CYCLE}ms`);
  return <View style={[styles.sweep, { animationDelay } as ViewStyle, style]}>{children}</View>;
}

const sweeping = {
  animationKeyframes: {
    [`0%, ${(100 * PAUSE) / CYCLE}%`]: { transform: 'translateX(-100%)' },
    '100%': { transform: 'translateX(100%)' },
  },
  animationDuration: `${CYCLE}ms`,
  animationIterationCount: 'infinite',
  animationTimingFunction: 'ease-in-out',
} as ViewStyle;

const styles = StyleSheet.create({ sweep: { flex: 1, ...sweeping } });
