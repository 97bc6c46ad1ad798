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
import { useOnboardingCompletion } from './useOnboardingCompletion';

/** The last page of onboarding: a ring fills up, and then the app saves the user's choices. */
export function RecommendationsProgressScreen() {
  const { progress, shouldShowMessage } = useOnboardingCompletion();
  const { translate } = useLocalization();
  return (
    <OnboardingBackground>
      <View style={styles.page}>
        <View style={styles.textArea}>
          {shouldShowMessage && (
            <>
              <Text text={translate('now_showing_text')} fontStyle="bold" style={styles.heading} />
              <Text text={translate('recommendation_generation_waiting_text')} style={styles.text} />
            </>
          )}
        </View>
        <View style={styles.wheel}>
          <SpinningWheel />
          <View style={styles.startAtTop}>
            <CircularProgressRing
              size={RING_SIZE}
              width={RING_THICKNESS}
              progress={progress}
              color={color.accent}
              backgroundColor={color.subtleBackground}
            />
          </View>
          {/* Covers the seams between the halves of the ring. */}
          {progress === 100 && <View style={styles.fullRing} />}
          <View style={styles.centre}>
            <Text text={`${progress}%`} fontStyle="semiBold" style={styles.percent} />
          </View>
        </View>
        {/* As tall as the text above, so that the wheel is centred. */}
        <View style={styles.textArea} />
      </View>
    </OnboardingBackground>
  );
}

function SpinningWheel() {
  const [rotation] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const animation = Animated.loop(
      Animated.timing(rotation, { toValue: 1, duration: 3000, easing: Easing.linear, useNativeDriver: true }),
    );
    animation.start();
    return () => animation.stop();
  }, [rotation]);
  const rotate = rotation.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });
  return (
    <Animated.View style={[StyleSheet.absoluteFill, { transform: [{ rotate }] }]}>
      <Image source={IMAGES.loader_wheel} contentFit="contain" style={StyleSheet.absoluteFill} />
    </Animated.View>
  );
}

const WHEEL_SIZE = moderateScale(194);
const RING_SIZE = moderateScale(187);
const RING_THICKNESS = moderateScale(8);

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  textArea: { alignItems: 'center', justifyContent: 'flex-end', height: moderateScale(110) },
  heading: { color: color.white, fontSize: moderateScale(26) },
  text: { marginTop: moderateScale(6), color: color.softText, fontSize: moderateScale(16) },
  wheel: {
    alignItems: 'center',
    justifyContent: 'center',
    width: WHEEL_SIZE,
    height: WHEEL_SIZE,
    marginTop: moderateScale(36),
  },
  startAtTop: { transform: [{ rotate: '-90deg' }] },
  fullRing: {
    position: 'absolute',
    width: RING_SIZE,
    height: RING_SIZE,
    borderRadius: RING_SIZE / 2,
    borderWidth: RING_THICKNESS,
    borderColor: color.accent,
  },
  centre: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  percent: { color: color.white, fontSize: moderateScale(34) },
});
