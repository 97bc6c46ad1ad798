import { useEffect, useState } from 'react';
import { Animated, StyleSheet } from 'react-native';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

const CYCLE_TIME = 2000;
const VIOLET = 'rgba(64,28,98,1)';
/** Each ring grows to `scale` while it fades to `opacity`. */
const RINGS = [
  { scale: 4, opacity: 0.5, fill: VIOLET },
  { scale: 3, opacity: 0.5, fill: VIOLET },
  { scale: 2, opacity: 0, fill: color.accent },
];

/** Rings that grow behind the microphone button while the app isn't listening. */
export const PulseRings = () =>
  RINGS.map((ring, index) => <Ring key={ring.scale} {...ring} delay={index * CYCLE_TIME} />);

function Ring({ scale, opacity, fill, delay }: (typeof RINGS)[number] & { delay: number }) {
  const [growth] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const pulse = Animated.loop(
      Animated.timing(growth, { toValue: 1, duration: CYCLE_TIME, useNativeDriver: true }),
    );
    const timer = setTimeout(() => pulse.start(), delay);
    return () => {
      clearTimeout(timer);
      pulse.stop();
    };
  }, [growth, delay]);
  const interpolate = (start: number, end: number) =>
    growth.interpolate({ inputRange: [0, 1], outputRange: [start, end] });
  return (
    <Animated.View
      style={[
        styles.ring,
        {
          backgroundColor: fill,
          opacity: interpolate(1, opacity),
          transform: [{ scale: interpolate(0, scale) }],
        },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  ring: {
    position: 'absolute',
    width: moderateScale(100),
    height: moderateScale(100),
    borderRadius: moderateScale(50),
    pointerEvents: 'none',
  },
});
