import { useEffect, useState } from 'react';
import { Animated, StyleSheet } from 'react-native';
import { LinearGradient } from 'expo-linear-gradient';
import type { ShimmerSweepProps } from './ShimmerSweep';

// One value moves every sweep on the screen, and the phone moves it without the script.
const progress = new Animated.Value(0);
const sweeping = Animated.loop(
  Animated.timing(progress, { toValue: 1, delay: 200, duration: 2550, useNativeDriver: true }),
);
// Upright: a slanted band would show the straight edge of its box on tall posters.
const BAND_START = { x: 0.3, y: 0.2 };
const BAND_END = { x: 0.8, y: 0.2 };

let sweepsOnScreen = 0;

/** Keeps the loop running as long as somebody can see it. */
function useSweeping() {
  useEffect(() => {
    if (sweepsOnScreen++ === 0) sweeping.start();
    return () => {
      if (--sweepsOnScreen === 0) sweeping.reset();
    };
  }, []);
}

export function ShimmerSweep({ colors, style }: ShimmerSweepProps) {
  const [width, setWidth] = useState(0);
  useSweeping();
  const translateX = progress.interpolate({ inputRange: [0, 1], outputRange: [-width, width] });
  return (
    <Animated.View
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      style={[styles.sweep, { transform: [{ translateX }] }, style]}
    >
      <LinearGradient colors={colors} start={BAND_START} end={BAND_END} style={styles.sweep} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({ sweep: { flex: 1 } });
