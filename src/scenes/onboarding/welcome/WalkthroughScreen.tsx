import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useIsFocused } from '@react-navigation/native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { OnboardingBackground } from '@/components/page/OnboardingBackground';
import { useBackKey } from '@/components/page/useBackKey';
import { Touchable } from '@/components/ui/button/Touchable';
import { Carousel, type CarouselHandle } from '@/components/ui/scroll/Carousel';
import { CarouselDots } from '@/components/ui/scroll/CarouselDots';
import { Text } from '@/components/ui/text/Text';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { ProceedButton } from './ProceedButton';
import { WalkthroughSlide } from './WalkthroughSlide';

const SLIDES = [
  {
    title: 'What to Watch',
    bodyText: 'Get personalized recommendations of Movies & Shows from 50+ OTTs',
    image: IMAGES.app_intro2,
  },
  { bodyText: 'Search where 200K+ Movies & Shows are available to stream', image: IMAGES.app_intro1 },
  {
    title: 'Discover the Best of OTT',
    bodyText: 'What’s Trending, Just Released, Streaming soon, Curated lists & more…',
    image: IMAGES.app_intro4,
  },
  {
    title: 'Whether to Watch',
    bodyText: 'Trailer, Critic ratings, Reviews, Cast, Plot, Subscription required & more…',
    image: IMAGES.app_intro3,
  },
  {
    title: 'Stay Informed',
    bodyText: 'Upcoming Show, Season announcements, Trailer launches & more…',
    image: IMAGES.app_intro5,
  },
];
const LAST_INDEX = SLIDES.length - 1;
const SLIDE_DURATION = 4000;
const SCREEN_NAME = '/welcome///';

/** Shows what the app can do. The slides advance automatically. On the last one, a countdown opens the next page. */
export function WalkthroughScreen() {
  const isFocused = useIsFocused();
  useEffect(() => void analyticsTracker.screenView(SCREEN_NAME, SCREEN_NAME), [isFocused]);
  // Ignore the back key: this page only leads forward.
  useBackKey(() => {});
  return (
    <OnboardingBackground>
      {/* The key restarts the slides when the user returns. */}
      <Walkthrough key={String(isFocused)} isRunning={isFocused} />
    </OnboardingBackground>
  );
}

function Walkthrough({ isRunning }: { isRunning: boolean }) {
  const { navigate, push } = useAppNavigation();
  const { userPreferences: hasSignInLink = true } = usePageParams<'AppWalkthroughScreen'>();
  const carousel = useRef<CarouselHandle>(null);
  const [slideIndex, setSlideIndex] = useState(0);
  const [isCarouselInUse, setIsCarouselInUse] = useState(false);

  useEffect(() => {
    if (!isRunning || isCarouselInUse || slideIndex === LAST_INDEX) return;
    const timer = setTimeout(() => carousel.current?.show(slideIndex + 1), SLIDE_DURATION);
    return () => clearTimeout(timer);
  }, [isRunning, isCarouselInUse, slideIndex]);

  const openLanguageSelection = () => navigate('LanguageSelectionScreen', { routeName: 'appwalkthrough' });

  const proceed = (secondsLeft: number) => {
    openLanguageSelection();
    const nextScreenName = `/preferenceslanguages/${secondsLeft}/////`;
    void analyticsTracker.screenView(nextScreenName, nextScreenName);
    analyticsTracker.track('onboarding_welcome', {
      eventAction: 'proceed',
      eventLabel: '',
      eventValue: String(secondsLeft),
    });
  };

  const openSignIn = () => {
    const source = 'AppWalkthroughScreen';
    push('SignInOrRegister', { source });
    analyticsTracker.track('sso_signin_cta', { eventAction: source });
  };

  return (
    <View style={styles.page}>
      <Image source={IMAGES.Ellipse148} contentFit="fill" style={styles.glow} />
      <View style={styles.slides}>
        <Carousel
          ref={carousel}
          data={SLIDES}
          renderItem={(slide) => <WalkthroughSlide {...slide} />}
          onIndexChange={setSlideIndex}
          onInUseChange={setIsCarouselInUse}
        />
      </View>
      <Touchable hitSlop={10} onPress={openLanguageSelection} style={styles.skipButton}>
        <Image source={IMAGES.skip} contentFit="contain" style={styles.skipIcon} />
        <Text text={` ${UI_TEXT.skip}`} style={styles.skipText} />
      </Touchable>

      <View style={styles.footer}>
        <CarouselDots activeIndex={slideIndex} dotsLength={SLIDES.length} dotStyle={styles.dot} />
        <ProceedButton
          hasCountdown={isRunning && slideIndex === LAST_INDEX}
          onPress={proceed}
          onCountdownEnd={openLanguageSelection}
          ringSize={moderateScale(36)}
          ringThickness={moderateScale(4)}
          arrow={IMAGES.app_intro_backward_arrow}
        />
        <Text text={slideIndex === LAST_INDEX ? UI_TEXT.appWalkThroughText : ''} style={styles.hint} />
        {hasSignInLink && (
          <Text text="Already have an account?" style={styles.signInPrompt}>
            <Text
              text=" Sign In"
              fontStyle="bold"
              style={styles.signInLink}
              textProps={{ accessibilityRole: 'link', onPress: openSignIn }}
            />
          </Text>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  glow: { position: 'absolute', left: 0, right: 0, bottom: 0, height: '22%' },
  slides: { flex: 1, paddingTop: moderateScale(30) },
  skipButton: {
    position: 'absolute',
    top: moderateScale(32),
    right: moderateScale(16),
    flexDirection: 'row',
    alignItems: 'center',
  },
  skipIcon: { width: moderateScale(12), height: moderateScale(12) },
  skipText: { color: color.accent, fontSize: moderateScale(14) },
  footer: { alignItems: 'center', paddingBottom: moderateScale(24), gap: moderateScale(14) },
  dot: {
    width: moderateScale(7),
    height: moderateScale(7),
    borderRadius: moderateScale(4),
    marginHorizontal: moderateScale(4),
  },
  hint: { height: moderateScale(18), color: color.captionText, fontSize: moderateScale(12) },
  signInPrompt: { color: color.softText, fontSize: moderateScale(14) },
  signInLink: { color: color.accent },
});
