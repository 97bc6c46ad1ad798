import { useEffect, useRef, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

type CircularProgressRingProps = {
  color?: string;
  /** The ring below the arc. */
  backgroundColor?: string;
  /** Across the whole ring. */
  size?: number;
  width?: number;
  /** 0 to 100. */
  progress?: number;
  /** Milliseconds. */
  duration?: number;
  /** Where the arc starts to grow from when it is first shown. Less than 0: it does not grow. */
  animateFromValue?: number;
  /** Fades in over the other colour as the arc grows. */
  fullColor?: string;
  onAnimationComplete?: (result: Animated.EndResult) => void;
  /** What lies below the ring, when that is not the same everywhere. */
  containerColor?: string;
};

/**
 * A ring that fills clockwise from three o'clock. It is made of two half rings that turn behind covers, because
 * turning is all that phones can animate without the script.
 */
export function CircularProgressRing({
  color = 'white',
  backgroundColor = 'gray',
  size = 200,
  width = 25,
  progress = 0,
  duration = 600,
  animateFromValue = -1,
  fullColor,
  onAnimationComplete,
  containerColor,
}: CircularProgressRingProps) {
  const grows = animateFromValue >= 0;
  const [value] = useState(() => new Animated.Value(grows ? animateFromValue : progress));
  const atStart = useRef({ grows, progress, duration, onAnimationComplete });
  useEffect(() => {
    const { grows: growsNow, ...start } = atStart.current;
    if (!growsNow) return;
    Animated.timing(value, {
      toValue: start.progress,
      duration: start.duration,
      easing: Easing.inOut(Easing.ease),
      useNativeDriver: true,
    }).start((result) => start.onAnimationComplete?.(result));
    return () => value.stopAnimation();
  }, [value]);

  const shown = useRef(progress);
  useEffect(() => {
    if (shown.current === progress) return;
    shown.current = progress;
    value.setValue(progress);
  }, [value, progress]);

  const circle = { width: size, height: size, borderRadius: size / 2 };
  const half = { width: size, height: size / 2, overflow: 'hidden' } as const;
  const between = (from: number, to: number, outputRange: number[] | string[]) =>
    value.interpolate({ inputRange: [from, to], outputRange, extrapolate: 'clamp' });

  const ring = (arcColor: string) => {
    const arc = [circle, { borderWidth: width, borderColor: arcColor }];
    return (
      <>
        <View
          style={[StyleSheet.absoluteFill, circle, { borderWidth: width, borderColor: backgroundColor }]}
        />
        <Animated.View
          style={[
            StyleSheet.absoluteFill,
            circle,
            styles.clipped,
            { transform: [{ rotate: between(0, 50, ['0deg', '180deg']) }] },
          ]}
        >
          <View style={half}>
            <View style={arc} />
          </View>
        </Animated.View>
        <View style={[styles.cover, half]}>
          <View
            style={[
              circle,
              { borderWidth: width, borderColor: backgroundColor, backgroundColor: containerColor },
            ]}
          />
        </View>
        <Animated.View
          style={[
            StyleSheet.absoluteFill,
            circle,
            styles.secondHalf,
            {
              opacity: between(50, 50.01, [0, 1]),
              transform: [{ rotate: between(50, 100, ['0deg', '180deg']) }],
            },
          ]}
        >
          <View style={[half, styles.upsideDown]}>
            <View style={arc} />
          </View>
        </Animated.View>
      </>
    );
  };

  return (
    <View accessibilityRole="progressbar" style={[circle, styles.clipped]}>
      {ring(color)}
      {fullColor && (
        <Animated.View style={[StyleSheet.absoluteFill, { opacity: between(0, 100, [0, 1]) }]}>
          {ring(fullColor)}
        </Animated.View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  clipped: { overflow: 'hidden' },
  cover: { position: 'absolute', top: 0, left: 0 },
  secondHalf: { justifyContent: 'flex-end' },
  upsideDown: { transform: [{ rotate: '180deg' }] },
});
