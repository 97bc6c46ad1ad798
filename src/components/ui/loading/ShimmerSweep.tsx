import { useLayoutEffect, useMemo, useRef } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { useNavigationState, useRoute } from '@react-navigation/native';
import type { LinearGradientProps } from 'expo-linear-gradient';
import { useIsCovered } from '@/platform/browser/navigationScreens';

export type ShimmerSweepProps = {
  /** The colours of the band, from left to right. */
  colors: LinearGradientProps['colors'];
};

const PAUSE = 200;
const CYCLE = PAUSE + 2550;

/**
 * Moves a band of light across its parent, in a loop. The browser animates and paints it by itself, so a page full of
 * skeletons leaves the script free to load the content.
 */
export function ShimmerSweep({ colors }: ShimmerSweepProps) {
  const band = useRef<View>(null);
  const isHidden = useIsPageHidden();
  // Keeps all sweeps in step, whenever they appear or resume.
  // eslint-disable-next-line react-hooks/exhaustive-deps -- they restart when they are visible again
  const animationDelay = useMemo(() => `-${Math.round(performance.now()) % CYCLE}ms`, [isHidden]);
  const backgroundImage = `linear-gradient(to right, ${colors.join(', ')})`;
  useLayoutEffect(() => {
    // While the band is hidden, the browser only notices the end of the animation when asked to measure.
    if (isHidden) band.current?.measure(() => {});
  }, [isHidden]);
  return (
    <View
      ref={band}
      style={[styles.band, !isHidden && styles.sweep, { animationDelay, backgroundImage } as ViewStyle]}
    />
  );
}

/** Whether the page is hidden, where animations would still keep the browser busy. A page under a sheet is visible. */
function useIsPageHidden() {
  const { key } = useRoute();
  const isOnHiddenTab = useNavigationState(
    ({ type, routes, index }) => type === 'tab' && routes[index].key !== key,
  );
  return useIsCovered() || isOnHiddenTab;
}

const sweepAnimation = {
  animationKeyframes: {
    [`0%, ${(100 * PAUSE) / CYCLE}%`]: { transform: 'translateX(-100%)' },
    '100%': { transform: 'translateX(100%)' },
  },
  animationDuration: `${CYCLE}ms`,
  animationIterationCount: 'infinite',
  animationTimingFunction: 'ease-in-out',
} as ViewStyle;

const styles = StyleSheet.create({ band: { flex: 1 }, sweep: sweepAnimation });
