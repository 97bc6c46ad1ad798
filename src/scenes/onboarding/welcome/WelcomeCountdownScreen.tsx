import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { OnboardingBackground } from '@/components/page/OnboardingBackground';
import { Text } from '@/components/ui/text/Text';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { ProceedButton } from './ProceedButton';

const NEXT_SCREEN_NAME = '/preferenceslanguages';

/** Greets new users, and continues automatically after ten seconds. */
export function WelcomeCountdownScreen() {
  const { navigate } = useAppNavigation();
  const [hasLeft, setHasLeft] = useState(false);
  useEffect(() => void analyticsTracker.screenView('/welcome'), []);

  const leave = (reason: 'proceed CTA' | 'timer') => {
    void analyticsTracker.screenView(`${NEXT_SCREEN_NAME}/${reason}`, NEXT_SCREEN_NAME);
    setHasLeft(true);
    navigate('LanguageSelectionScreen');
  };

  return (
    <OnboardingBackground>
      <Image source={IMAGES.Ellipse148} contentFit="fill" style={styles.glow} />
      <View style={styles.page}>
        <Text text="Salaam Namaste" fontStyle="bold" style={styles.greeting} />
        <Text
          text="From the OTT app that tells you what to watch and where"
          fontStyle="medium"
          style={styles.tagline}
        />
        <Text text={UI_TEXT.appWalkThroughText} style={styles.hint} />
        <ProceedButton
          hasCountdown={!hasLeft}
          onPress={() => leave('proceed CTA')}
          onCountdownEnd={() => {
            leave('timer');
            analyticsTracker.track('proceed', {
              eventCategory: 'onboarding_welcome',
              eventAction: 'proceed',
              eventValue: 0,
            });
          }}
          ringSize={moderateScale(44)}
          ringThickness={moderateScale(5.5)}
        />
      </View>
    </OnboardingBackground>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: moderateScale(36) },
  glow: { position: 'absolute', left: 0, right: 0, bottom: 0, height: '22%' },
  greeting: { color: color.white, fontSize: moderateScale(32), textAlign: 'center' },
  tagline: {
    marginTop: moderateScale(16),
    color: color.softText,
    fontSize: moderateScale(20),
    lineHeight: moderateScale(28),
    textAlign: 'center',
  },
  hint: {
    marginTop: moderateScale(24),
    marginBottom: moderateScale(40),
    color: color.captionText,
    fontSize: moderateScale(14),
    textAlign: 'center',
  },
});
