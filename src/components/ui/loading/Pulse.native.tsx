import { useEffect, useRef } from 'react';
import { Animated } from 'react-native';
import type { PulseProps } from './Pulse';

/** Not 0, because the page would look empty while everything is invisible. */
const MIN_OPACITY = 0.35;

export function Pulse({ children, style }: PulseProps) {
  const opacity = useRef(new Animated.Value(MIN_OPACITY)).current;
  useEffect(() => {
    const fadeTo = (toValue: number, duration: number) =>
      Animated.timing(opacity, { toValue, duration, useNativeDriver: true });
    const pulse = Animated.loop(Animated.sequence([fadeTo(1, 500), fadeTo(MIN_OPACITY, 2500)]));
    pulse.start();
    return () => pulse.stop();
  }, [opacity]);
  return <Animated.View style={[style, { opacity }]}>{children}</Animated.View>;
}
