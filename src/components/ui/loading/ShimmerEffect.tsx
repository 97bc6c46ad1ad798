import { useLayoutEffect, useMemo, useRef } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { useNavigationState, useRoute } from '@react-navigation/native';
import type { LinearGradientProps } from 'expo-linear-gradient';
import { useIsCovered } from '@/platform/browser/navigationScreens';

export type ShimmerEffectProps = {
  /** The colours of the band, from left to right. */
  colors: LinearGradientProps['colors'];
};

const PAUSE_DURATION = 200;
const CYCLE_DURATION = PAUSE_DURATION + 2550;

/**
 * Moves a band of light across its parent, in a loop. The browser runs the animation without JavaScript, so a page full
 * of skeletons doesn't slow down loading.
 */
export function ShimmerEffect({ colors }: ShimmerEffectProps) {
  const bandRef = useRef<View>(null);
  const isHidden = useIsPageHidden();
  // Keeps all blocks in sync, no matter when they start to shimmer.
  // eslint-disable-next-line react-hooks/exhaustive-deps -- the shimmer restarts when its page is visible again
  const animationDelay = useMemo(() => `-${Math.round(performance.now()) % CYCLE_DURATION}ms`, [isHidden]);
  const backgroundImage = `linear-gradient(to right, ${colors.join(', ')})`;
  useLayoutEffect(() => {
    // Unless a hidden band is measured, browsers don't notice that its animation has been removed.
    if (isHidden) bandRef.current?.measure(() => {});
  }, [isHidden]);
  return (
    <View
      ref={bandRef}
      style={[styles.band, !isHidden && styles.shimmer, { animationDelay, backgroundImage } as ViewStyle]}
    />
  );
}

/** Whether another tab or page hides this one. Animations on a hidden page would still keep the browser busy. */
function useIsPageHidden() {
  const { key } = useRoute();
  const isOnHiddenTab = useNavigationState(
    ({ type, routes, index }) => type === 'tab' && routes[index].key !== key,
  );
  return useIsCovered() || isOnHiddenTab;
}

const shimmerAnimation = {
  animationKeyframes: {
    [`0%, ${(100 * PAUSE_DURATION) / CYCLE_DURATION}%`]: { transform: 'translateX(-100%)' },
    '100%': { transform: 'translateX(100%)' },
  },
  animationDuration: `${CYCLE_DURATION}ms`,
  animationIterationCount: 'infinite',
  animationTimingFunction: 'ease-in-out',
} as ViewStyle;

const styles = StyleSheet.create({ band: { flex: 1 }, shimmer: shimmerAnimation });
