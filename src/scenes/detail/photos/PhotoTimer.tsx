import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated, Easing, StyleSheet } from 'react-native';
import { color } from '@/theme/colors';

type PhotoTimerProps = { width: number; isPaused: boolean; onEnd: () => void };

const PHOTO_DURATION = 3000;

/** The current photo's progress bar. Its animation is also the photo's timer, so that the two can't drift apart. */
export function PhotoTimer({ width, isPaused, onEnd }: PhotoTimerProps) {
  const [progress] = useState(() => new Animated.Value(0));
  const elapsed = useRef(0);
  const handleEnd = useEffectEvent(onEnd);

  useEffect(() => {
    if (isPaused) return;
    const startedAt = Date.now();
    const animation = Animated.timing(progress, {
      toValue: 1,
      duration: Math.max(0, PHOTO_DURATION - elapsed.current),
      easing: Easing.linear,
      useNativeDriver: true,
    });
    animation.start(({ finished }) => finished && handleEnd());
    return () => {
      animation.stop();
      elapsed.current += Date.now() - startedAt;
    };
  }, [progress, isPaused]);

  const translateX = progress.interpolate({ inputRange: [0, 1], outputRange: [-width, 0] });
  return <Animated.View style={[styles.bar, { width, transform: [{ translateX }] }]} />;
}

const styles = StyleSheet.create({ bar: { height: '100%', backgroundColor: color.highlight } });
