import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

type CircularProgressRingProps = {
  color?: string;
  /** Fades in over `color` as the arc grows. */
  fullColor?: string;
  /** The colour of the ring under the arc. */
  backgroundColor?: string;
  /** The colour of the page behind the ring. */
  containerColor?: string;
  /** The outer diameter. */
  size?: number;
  /** The thickness of the ring. */
  width?: number;
  /** 0 to 100. */
  progress?: number;
  /** The progress from which the arc grows when it is first shown. Negative values turn this animation off. */
  animateFromValue?: number;
  /** In milliseconds. */
  duration?: number;
  onAnimationComplete?: (result: Animated.EndResult) => void;
};

/**
 * A ring that fills clockwise from three o'clock. It consists of two rotating half rings, because the native driver
 * can't animate arcs. A cover hides the first one until it rotates into view. The second appears at 50%.
 */
export function CircularProgressRing({
  fullColor,
  onAnimationComplete,
  ...props
}: CircularProgressRingProps) {
  const { color = 'white', backgroundColor = 'gray', containerColor, size = 200, width = 25 } = props;
  const { progress = 0, animateFromValue = -1, duration = 600 } = props;
  const [animatedProgress] = useState(
    () => new Animated.Value(animateFromValue < 0 ? progress : animateFromValue),
  );
  const shouldSkipAnimation = useRef(animateFromValue < 0);
  const notifyComplete = useEffectEvent((result: Animated.EndResult) => onAnimationComplete?.(result));
  useEffect(() => {
    const easing = Easing.inOut(Easing.ease);
    const config = { toValue: progress, duration, easing, useNativeDriver: true };
    if (shouldSkipAnimation.current) animatedProgress.setValue(progress);
    else Animated.timing(animatedProgress, config).start((result) => notifyComplete(result));
    shouldSkipAnimation.current = true;
    return () => animatedProgress.stopAnimation();
  }, [animatedProgress, progress, duration]);

  const circle = { width: size, height: size, borderRadius: size / 2 };
  const halfRing = { width: size, height: size / 2, overflow: 'hidden' } as const;
  const arc = [circle, { borderWidth: width, borderColor: color }];
  const track = [circle, { borderWidth: width, borderColor: backgroundColor }];
  const interpolate = (start: number, end: number, outputRange: number[] | string[]) =>
    animatedProgress.interpolate({ inputRange: [start, end], outputRange, extrapolate: 'clamp' });
  const getHalfTurnStyle = (start: number, end: number) => ({
    transform: [{ rotate: interpolate(start, end, ['0deg', '180deg']) }],
  });

  return (
    <View accessibilityRole="progressbar" style={[circle, styles.clipped]}>
      <View style={[StyleSheet.absoluteFill, track]} />
      <Animated.View style={[StyleSheet.absoluteFill, circle, styles.clipped, getHalfTurnStyle(0, 50)]}>
        <View style={halfRing}>
          <View style={arc} />
        </View>
      </Animated.View>
      <View style={[styles.cover, halfRing]}>
        <View style={[track, { backgroundColor: containerColor }]} />
      </View>
      <Animated.View
        style={[
          StyleSheet.absoluteFill,
          circle,
          styles.secondHalf,
          { opacity: interpolate(50, 50.01, [0, 1]) },
          getHalfTurnStyle(50, 100),
        ]}
      >
        <View style={[halfRing, styles.upsideDown]}>
          <View style={arc} />
        </View>
      </Animated.View>
      {fullColor && (
        <Animated.View style={[StyleSheet.absoluteFill, { opacity: interpolate(0, 100, [0, 1]) }]}>
          <CircularProgressRing {...props} color={fullColor} />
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
