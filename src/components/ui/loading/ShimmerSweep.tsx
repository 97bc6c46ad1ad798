import { useLayoutEffect, useMemo, useRef } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { useNavigationState, useRoute } from '@react-navigation/native';
import type { LinearGradientProps } from 'expo-linear-gradient';
import { useIsCovered } from '@/platform/browser/navigationScreens';

export type ShimmerSweepProps = {
  /** From the left to the right of the band. */
  colors: LinearGradientProps['colors'];
};

const PAUSE = 200;
const CYCLE = PAUSE + 2550;

/**
 * Carries a band of light from beyond the left edge of its parent to beyond the right one, again and again. The browser
 * moves and paints it by itself, so a page full of skeletons leaves the script free to load what they stand for.
 */
export function ShimmerSweep({ colors }: ShimmerSweepProps) {
  const band = useRef<View>(null);
  const isHidden = useIsOutOfSight();
  // All sweeps count from the same moment, whenever they appear or go on.
  // eslint-disable-next-line react-hooks/exhaustive-deps -- they start anew when they are seen again
  const animationDelay = useMemo(() => `-${Math.round(performance.now()) % CYCLE}ms`, [isHidden]);
  const backgroundImage = `linear-gradient(to right, ${colors.join(', ')})`;
  useLayoutEffect(() => {
    // Out of sight, the browser hears of the end of the motion only when asked for the place of the band.
    if (isHidden) band.current?.measure(() => {});
  }, [isHidden]);
  return (
    <View
      ref={band}
      style={[styles.band, !isHidden && styles.sweep, { animationDelay, backgroundImage } as ViewStyle]}
    />
  );
}

/** There the browser would go on looking after what moves. A page under a sheet is still seen, and goes on. */
function useIsOutOfSight() {
  const { key } = useRoute();
  const isOnHiddenTab = useNavigationState(
    ({ type, routes, index }) => type === 'tab' && routes[index].key !== key,
  );
  return useIsCovered() || isOnHiddenTab;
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
