import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { PageContainer } from '@/components/page/PageContainer';
import { useBackKey } from '@/components/page/useBackKey';
import { AppText } from '@/components/ui/text/AppText';
import { AnnouncedText } from '@/components/ui/text/AnnouncedText';
import { Loader } from '@/components/ui/loading/Loader';
import { MainButton } from '@/components/ui/button/MainButton';
import { Image } from '@/platform/Image';
import { useIsScreenReaderOn } from '@/platform/screenReader';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { useCountdown } from '@/utils/useCountdown';

/** Returns to Home after three seconds, except for screen reader users, who may need longer to read the page. */
export function TvActivationDoneScreen() {
  const navigation = useAppNavigation();
  const [secondsLeft] = useCountdown(3);
  const isScreenReaderOn = useIsScreenReaderOn();
  const shouldGoHome = secondsLeft === 0 && !isScreenReaderOn;

  useEffect(() => {
    if (shouldGoHome) navigation.whenVisible(() => navigation.navigate('HomeScreen'));
  }, [shouldGoHome, navigation]);

  const goHome = () => navigation.navigate('HomeScreen');
  useBackKey(goHome);
  return (
    <PageContainer hideHeader containerStyle={styles.content}>
      <Image source={IMAGES.tick_tv} contentFit="contain" style={styles.tick} />
      <AppText text="Great" fontStyle="bold" style={styles.heading} />
      <AnnouncedText text="Your TV is activated successfully!" style={styles.text} />
      <AppText text="Sit back, relax and binge on" fontStyle="bold" style={[styles.text, styles.slogan]} />
      {!isScreenReaderOn && (
        <View style={styles.countdown}>
          <Loader size={35} />
          <AppText text={`0${secondsLeft} Sec..`} style={styles.seconds} />
        </View>
      )}
      <MainButton isSecondary text="Back to Home" onPress={goHome} style={styles.button} />
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  content: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: moderateScale(20),
  },
  tick: { width: moderateScale(50), height: moderateScale(50) },
  heading: { marginTop: moderateScale(16), color: color.white, fontSize: moderateScale(30) },
  text: {
    marginTop: moderateScale(8),
    color: color.white,
    fontSize: moderateScale(20),
    textAlign: 'center',
  },
  slogan: { marginTop: 40 },
  countdown: { alignItems: 'center', marginVertical: moderateScale(40) },
  seconds: { marginTop: moderateScale(12), color: color.softText, fontSize: moderateScale(14) },
  button: { width: '80%' },
});
