import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ErrorView } from '@/components/page/error/ErrorView';
import { BACK_BUTTON_TOP, OnboardingBackButton } from '@/components/page/header/OnboardingBackButton';
import { OnboardingBackground } from '@/components/page/OnboardingBackground';
import { AppButton } from '@/components/ui/button/AppButton';
import { IconTextButton } from '@/components/ui/button/IconTextButton';
import { Touchable } from '@/components/ui/button/Touchable';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { Text } from '@/components/ui/text/Text';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { layout } from '@/theme/layout';
import { moderateScale, verticalScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import type { CardStackHandle } from './CardStack';
import { CardStackWithArrows } from './CardStackWithArrows';
import { LikeHearts } from './LikeHearts';
import { useSwipeDeck } from './useSwipeDeck';

const TARGET_LIKES = 5;

/** A deck of films and series. The user swipes right to like, left to dislike and up to skip. */
export function SwipeDeckScreen() {
  const deck = useSwipeDeck();
  return (
    <OnboardingBackground>
      <OnboardingBackButton onPress={deck.goBack} />
      {deck.isLoading ? (
        <LoaderOverlay paddingTop />
      ) : deck.isUnreadable ? (
        <ErrorView errorKey="deckerror" handleTryAgain={deck.load} />
      ) : (
        <DeckContent {...deck} />
      )}
    </OnboardingBackground>
  );
}

function DeckContent(deck: ReturnType<typeof useSwipeDeck>) {
  const { titles, topIndex, isInSettings, likeCount, handleSwipe, finish, skipAll } = deck;
  const stack = useRef<CardStackHandle>(null);
  const [pageHeight, setPageHeight] = useState(layout.SCREEN_HEIGHT);
  const isEmpty = topIndex >= titles.length;
  return (
    <View onLayout={({ nativeEvent }) => setPageHeight(nativeEvent.layout.height)} style={styles.page}>
      <View style={styles.header}>
        {!isInSettings && (
          <>
            <LikeHearts count={likeCount} target={TARGET_LIKES} />
            <Touchable
              accessibilityLabel="Skip the rest"
              hitSlop={10}
              onPress={skipAll}
              style={styles.skipAllButton}
            >
              <Text text={UI_TEXT.skip} style={styles.skipAllText} />
              <Image
                source={IMAGES.t572496}
                contentFit="contain"
                tintColor={color.accent}
                style={styles.skipAllIcon}
              />
            </Touchable>
          </>
        )}
      </View>

      <CardStackWithArrows
        ref={stack}
        pageHeight={pageHeight}
        cards={titles}
        topIndex={topIndex}
        onSwipe={handleSwipe}
        onTryAgain={deck.isUnavailable ? deck.load : undefined}
      />

      <View style={styles.buttons}>
        {SWIPE_BUTTONS.map(({ label, icon, direction }) => (
          <IconTextButton
            key={label}
            title={label}
            item={{ path: icon }}
            onPress={() => stack.current?.swipe(direction)}
            buttonProps={{ disabled: isEmpty }}
            style={[styles.button, isEmpty && styles.disabledButton]}
            imageViewStyle={styles.circle}
            imageStyle={styles.icon}
            textStyle={styles.buttonText}
          />
        ))}
      </View>

      <View style={styles.bottom}>
        {!isInSettings && !isEmpty && likeCount < TARGET_LIKES ? (
          <Text
            text="Swipe Right if you like a movie. Left if you don’t. And Up for next."
            style={styles.instructions}
          />
        ) : (
          <AppButton
            text={isInSettings ? 'Done' : 'Show Recommendations'}
            icon={isInSettings}
            onClick={finish}
            buttonStyle={styles.finishButton}
            textStyle={styles.finishText}
          />
        )}
      </View>
    </View>
  );
}

const SWIPE_BUTTONS = [
  { label: 'Dislike', icon: IMAGES.dislikeIconFeather, direction: 'left' },
  { label: 'Skip', icon: IMAGES.skip, direction: 'up' },
  { label: 'Like', icon: IMAGES.likeIconFeather, direction: 'right' },
] as const;

const CIRCLE_SIZE = moderateScale(58);

/** Aligned with the back arrow. */
const HEADER_CONTENT_TOP = BACK_BUTTON_TOP + moderateScale(2);

const styles = StyleSheet.create({
  page: { flex: 1, justifyContent: 'space-between' },
  header: { height: moderateScale(92), paddingTop: HEADER_CONTENT_TOP, alignItems: 'center' },
  skipAllButton: {
    position: 'absolute',
    top: HEADER_CONTENT_TOP,
    right: moderateScale(16),
    flexDirection: 'row',
    alignItems: 'center',
    height: moderateScale(26),
  },
  skipAllText: { color: color.accent, fontSize: moderateScale(14) },
  skipAllIcon: { width: moderateScale(12), height: moderateScale(12), marginLeft: moderateScale(4) },

  buttons: { flexDirection: 'row', justifyContent: 'center', gap: moderateScale(30) },
  button: { alignItems: 'center' },
  disabledButton: { opacity: 0.4 },
  circle: {
    alignItems: 'center',
    justifyContent: 'center',
    width: CIRCLE_SIZE,
    height: CIRCLE_SIZE,
    borderRadius: CIRCLE_SIZE / 2,
    borderWidth: 1,
    borderColor: color.faintBorder,
    backgroundColor: color.subtleBackground,
  },
  icon: { width: moderateScale(24), height: moderateScale(24) },
  buttonText: {
    marginTop: moderateScale(6),
    color: color.captionText,
    fontSize: moderateScale(12),
  },

  bottom: {
    alignItems: 'center',
    justifyContent: 'center',
    height: verticalScale(80),
    paddingHorizontal: moderateScale(24),
  },
  instructions: {
    maxWidth: moderateScale(250),
    color: color.softText,
    fontSize: moderateScale(13),
    textAlign: 'center',
  },
  finishButton: {
    width: moderateScale(260),
    height: moderateScale(48),
    borderRadius: moderateScale(24),
    backgroundColor: color.accent,
  },
  finishText: { color: color.black },
});
