import { useState, useSyncExternalStore } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { LinearGradient } from 'expo-linear-gradient';
import type { ShimmerEffectProps } from './ShimmerEffect';

/** In milliseconds. Pages that load sooner get no shimmer, which saves several views per block. */
const SHIMMER_DELAY = 300;

// One value drives every shimmer on the screen. Its animation runs natively, so it doesn't slow down JavaScript.
const progress = new Animated.Value(0);
const shimmerAnimation = Animated.loop(
  Animated.timing(progress, { toValue: 1, delay: 200, duration: 2550, useNativeDriver: true }),
);
// A vertical band: a slanted one would show the straight edge of its box on tall posters.
const BAND_START = { x: 0.3, y: 0.2 };
const BAND_END = { x: 0.8, y: 0.2 };

const blockListeners = new Set<() => void>();
let startTimer: ReturnType<typeof setTimeout> | undefined;
let isShimmering = false;

function startShimmer() {
  isShimmering = true;
  shimmerAnimation.start();
  blockListeners.forEach((rerender) => rerender());
}

/** Keeps the animation running while any block is mounted. */
function subscribeToShimmer(rerender: () => void) {
  if (blockListeners.size === 0) startTimer = setTimeout(startShimmer, SHIMMER_DELAY);
  blockListeners.add(rerender);
  return () => {
    blockListeners.delete(rerender);
    if (blockListeners.size > 0) return;
    clearTimeout(startTimer);
    isShimmering = false;
    shimmerAnimation.reset();
  };
}

export function ShimmerEffect(props: ShimmerEffectProps) {
  const isShimmerVisible = useSyncExternalStore(subscribeToShimmer, () => isShimmering);
  return <>{isShimmerVisible && <Shimmer {...props} />}</>;
}

function Shimmer({ colors }: ShimmerEffectProps) {
  const [width, setWidth] = useState(0);
  const translateX = progress.interpolate({ inputRange: [0, 1], outputRange: [-width, width] });
  return (
    <View style={styles.fill} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      {width > 0 && (
        <Animated.View style={[styles.fill, { transform: [{ translateX }] }]}>
          <LinearGradient colors={colors} start={BAND_START} end={BAND_END} style={styles.fill} />
        </Animated.View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
