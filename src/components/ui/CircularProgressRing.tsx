import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

type CircularProgressRingProps = {
  color?: string;
  /** Fades in over `color` as the arc grows. */
  fullColor?: string;
  /** The colour of the ring under the arc. */
  backgroundColor?: string;
  /** The colour behind the ring. */
  containerColor?: string;
  /** The outer diameter. */
  size?: number;
  width?: number;
  /** 0 to 100. */
  progress?: number;
  /** The progress from which the arc grows when it is first shown. Negative values turn this animation off. */
  animateFromValue?: number;
  /** Milliseconds. */
  duration?: number;
  onAnimationComplete?: (result: Animated.EndResult) => void;
};

/**
 * A ring that fills clockwise from three o'clock. It consists of two half rings that rotate behind covers, because the
 * native driver can animate rotations, but no arcs.
 */
export function CircularProgressRing({ fullColor, onAnimationComplete, ...ring }: CircularProgressRingProps) {
  const { color = 'white', backgroundColor = 'gray', containerColor, size = 200, width = 25 } = ring;
  const { progress = 0, animateFromValue = -1, duration = 600 } = ring;
  const [value] = useState(() => new Animated.Value(animateFromValue < 0 ? progress : animateFromValue));
  const hasGrown = useRef(animateFromValue < 0);
  const tellOfEnd = useEffectEvent((result: Animated.EndResult) => onAnimationComplete?.(result));
  useEffect(() => {
    const easing = Easing.inOut(Easing.ease);
    const growth = { toValue: progress, duration, easing, useNativeDriver: true };
    if (hasGrown.current) value.setValue(progress);
    else Animated.timing(value, growth).start((result) => tellOfEnd(result));
    hasGrown.current = true;
    return () => value.stopAnimation();
  }, [value, progress, duration]);

  const circle = { width: size, height: size, borderRadius: size / 2 };
  const half = { width: size, height: size / 2, overflow: 'hidden' } as const;
  const arc = [circle, { borderWidth: width, borderColor: color }];
  const ground = [circle, { borderWidth: width, borderColor: backgroundColor }];
  const between = (from: number, to: number, outputRange: number[] | string[]) =>
    value.interpolate({ inputRange: [from, to], outputRange, extrapolate: 'clamp' });
  const halfTurn = (from: number, to: number) => ({
    transform: [{ rotate: between(from, to, ['0deg', '180deg']) }],
  });

  return (
    <View accessibilityRole="progressbar" style={[circle, styles.clipped]}>
      <View style={[StyleSheet.absoluteFill, ground]} />
      <Animated.View style={[StyleSheet.absoluteFill, circle, styles.clipped, halfTurn(0, 50)]}>
        <View style={half}>
          <View style={arc} />
        </View>
      </Animated.View>
      <View style={[styles.cover, half]}>
        <View style={[ground, { backgroundColor: containerColor }]} />
      </View>
      <Animated.View
        style={[
          StyleSheet.absoluteFill,
          circle,
          styles.secondHalf,
          { opacity: between(50, 50.01, [0, 1]) },
          halfTurn(50, 100),
        ]}
      >
        <View style={[half, styles.upsideDown]}>
          <View style={arc} />
        </View>
      </Animated.View>
      {fullColor && (
        <Animated.View style={[StyleSheet.absoluteFill, { opacity: between(0, 100, [0, 1]) }]}>
          <CircularProgressRing {...ring} color={fullColor} />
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
