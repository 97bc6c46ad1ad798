import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import { useLocalization } from '@/components/page/LocalizationProvider';
import { OnboardingBackground } from '@/components/page/OnboardingBackground';
import { CircularProgressRing } from '@/components/ui/CircularProgressRing';
import { Text } from '@/components/ui/text/Text';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { useRecommendationsProgress } from './useRecommendationsProgress';

/** The end of the onboarding: a ring fills while the app saves the user's choices. */
export function RecommendationsProgressScreen() {
  const { progress, hasFinishedDeck } = useRecommendationsProgress();
  const { translate } = useLocalization();
  return (
    <OnboardingBackground>
      <View style={styles.page}>
        <View style={styles.texts}>
          {hasFinishedDeck && (
            <>
              <Text text={translate('now_showing_text')} fontStyle="bold" style={styles.heading} />
              <Text text={translate('recommendation_generation_waiting_text')} style={styles.text} />
            </>
          )}
        </View>
        <View style={styles.wheel}>
          <TurningWheel />
          <View style={styles.fromTheTop}>
            <CircularProgressRing
              size={RING}
              width={STROKE}
              progress={progress}
              color={color.accent}
              backgroundColor={color.quietGround}
            />
          </View>
          {/* Covers the seams between the halves of the ring. */}
          {progress === 100 && <View style={styles.fullRing} />}
          <View style={styles.centre}>
            <Text text={`${progress}%`} fontStyle="semiBold" style={styles.percent} />
          </View>
        </View>
        <View style={styles.texts} />
      </View>
    </OnboardingBackground>
  );
}

function TurningWheel() {
  const [turn] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const turning = Animated.loop(
      Animated.timing(turn, { toValue: 1, duration: 3000, easing: Easing.linear, useNativeDriver: true }),
    );
    turning.start();
    return () => turning.stop();
  }, [turn]);
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });
  return (
    <Animated.View style={[StyleSheet.absoluteFill, { transform: [{ rotate }] }]}>
      <Image source={IMAGES.loader_wheel} contentFit="contain" style={StyleSheet.absoluteFill} />
    </Animated.View>
  );
}

const WHEEL = moderateScale(194);
const RING = moderateScale(187);
const STROKE = moderateScale(8);

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  texts: { alignItems: 'center', justifyContent: 'flex-end', height: moderateScale(110) },
  heading: { color: color.white, fontSize: moderateScale(26) },
  text: { marginTop: moderateScale(6), color: color.softText, fontSize: moderateScale(16) },
  wheel: {
    alignItems: 'center',
    justifyContent: 'center',
    width: WHEEL,
    height: WHEEL,
    marginTop: moderateScale(36),
  },
  fromTheTop: { transform: [{ rotate: '-90deg' }] },
  fullRing: {
    position: 'absolute',
    width: RING,
    height: RING,
    borderRadius: RING / 2,
    borderWidth: STROKE,
    borderColor: color.accent,
  },
  centre: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  percent: { color: color.white, fontSize: moderateScale(34) },
});
