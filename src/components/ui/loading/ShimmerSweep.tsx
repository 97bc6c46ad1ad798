import { useLayoutEffect, useMemo, useRef } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { useIsFocused } from '@react-navigation/native';
import type { LinearGradientProps } from 'expo-linear-gradient';

export type ShimmerSweepProps = {
  /** From the left to the right of the band. */
  colors: LinearGradientProps['colors'];
  style?: StyleProp<ViewStyle>;
};

const PAUSE = 200;
const CYCLE = PAUSE + 2550;

/**
 * Carries a band of light from beyond the left edge of its parent to beyond the right one, again and again. The browser
 * moves and paints it by itself, so a page full of skeletons leaves the script free to load what they stand for.
 */
export function ShimmerSweep({ colors, style }: ShimmerSweepProps) {
  const band = useRef<View>(null);
  const isInFront = useIsFocused();
  // All sweeps count from the same moment, whenever they appear or go on.
  // eslint-disable-next-line react-hooks/exhaustive-deps -- they start anew with their page
  const animationDelay = useMemo(() => `-${Math.round(performance.now()) % CYCLE}ms`, [isInFront]);
  const backgroundImage = `linear-gradient(to right, ${colors.join(', ')})`;
  useLayoutEffect(() => {
    // The browser would look after it on a hidden tab as well, and hears of its end only when asked for its place.
    if (!isInFront) band.current?.measure(() => {});
  }, [isInFront]);
  return (
    <View
      ref={band}
      style={[
        styles.band,
        isInFront && styles.sweep,
        { animationDelay, backgroundImage } as ViewStyle,
        style,
      ]}
    />
  );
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

const styles = StyleSheet.create({ band: { flex: 1 }, sweep: sweeping });
