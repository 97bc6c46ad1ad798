import { useEffect, useEffectEvent, useState } from 'react';
import { Animated, Easing, StyleSheet } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';

const BUTTON_WIDTH = moderateScale(120);

type NextEpisodeButtonProps = { /** In milliseconds. */ countdown: number; onPress: () => void };

/** A button that fills up during the countdown, and then calls `onPress` without a tap. */
export function NextEpisodeButton({ countdown, onPress }: NextEpisodeButtonProps) {
  const [fill] = useState(() => new Animated.Value(0));
  const playNextEpisode = useEffectEvent(onPress);
  useEffect(() => {
    const animation = Animated.timing(fill, {
      toValue: 1,
      duration: countdown,
      easing: Easing.linear,
      useNativeDriver: true,
    });
    animation.start(({ finished }) => finished && playNextEpisode());
    return () => animation.stop();
  }, [fill, countdown]);
  const translateX = fill.interpolate({ inputRange: [0, 1], outputRange: [-BUTTON_WIDTH, 0] });
  return (
    <Touchable onPress={onPress} style={styles.button}>
      <Animated.View style={[styles.fill, { transform: [{ translateX }] }]} />
      <AppText text={UI_TEXT.nextEpisode} fontStyle="bold" style={styles.text} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  button: {
    alignItems: 'center',
    justifyContent: 'center',
    width: BUTTON_WIDTH,
    height: moderateScale(35),
    borderWidth: 1,
    borderColor: color.white,
    borderRadius: moderateScale(6),
    overflow: 'hidden',
  },
  fill: { ...StyleSheet.absoluteFill, backgroundColor: color.played },
  text: { color: color.white, fontSize: moderateScale(13) },
});
