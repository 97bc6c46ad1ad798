import { useRef } from 'react';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { ErrorView } from '@/components/page/error/ErrorView';
import { OnboardingBackButton } from '@/components/page/header/OnboardingBackButton';
import { OnboardingBackground } from '@/components/page/OnboardingBackground';
import { AppButton } from '@/components/ui/button/AppButton';
import { IconTextButton } from '@/components/ui/button/IconTextButton';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { Text } from '@/components/ui/text/Text';
import type { TitleRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { layout } from '@/theme/layout';
import { moderateScale, verticalScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { CardStack, type CardStackHandle } from './CardStack';
import { LikeHearts } from './LikeHearts';
import { SwipeCardFace } from './SwipeCardFace';
import { useSwipeDeck } from './useSwipeDeck';

const ENOUGH_LIKES = 5;

/** Films and series on cards: to the right are those one likes, to the left those one does not. */
export function SwipeDeckScreen() {
  const deck = useSwipeDeck();
  if (deck.isLoading) {
    return (
      <OnboardingBackground>
        <LoaderOverlay />
      </OnboardingBackground>
    );
  }
  return (
    <OnboardingBackground>
      <OnboardingBackButton onPress={deck.goBack} />
      {deck.isUnreadable ? <ErrorView handleTryAgain={deck.load} /> : <Deck {...deck} />}
    </OnboardingBackground>
  );
}

function Deck(deck: ReturnType<typeof useSwipeDeck>) {
  const { titles, position, isSettings, likes, swiped, finish, skipAll } = deck;
  const stack = useRef<CardStackHandle>(null);
  return (
    <View style={styles.page}>
      <View style={styles.header}>
        {!isSettings && (
          <>
            <LikeHearts count={likes} wanted={ENOUGH_LIKES} />
            <TouchableOpacity
              accessibilityRole="button"
              accessibilityLabel="Skip the rest"
              hitSlop={10}
              onPress={skipAll}
              style={styles.skipAll}
            >
              <Text text={UI_TEXT.skip} style={styles.skipAllText} />
              <Image
                source={IMAGES.t572496}
                contentFit="contain"
                tintColor={color.accent}
                style={styles.skipAllIcon}
              />
            </TouchableOpacity>
          </>
        )}
      </View>

      <View testID="deck" style={styles.table}>
        <Image source={IMAGES.swipeUp} contentFit="contain" style={styles.upArrow} />
        <View style={styles.row}>
          <Image source={IMAGES.swipeLeft} contentFit="contain" style={styles.sideArrow} />
          <View>
            <CardsBelow titles={titles.slice(position + 1)} />
            <CardStack
              ref={stack}
              cards={titles}
              renderCard={(title, offset) => <SwipeCardFace title={title} offset={offset} />}
              onSwipe={swiped}
              style={styles.card}
            >
              <View style={styles.noCard}>
                <Text text="Nothing to rate right now" style={styles.noCardText} />
              </View>
            </CardStack>
          </View>
          <Image source={IMAGES.swipeRight} contentFit="contain" style={styles.sideArrow} />
        </View>
        <Image source={IMAGES.card_shadow} contentFit="fill" style={styles.shadow} />
      </View>

      <View style={styles.buttons}>
        {BUTTONS.map(({ title, icon, direction }) => (
          <IconTextButton
            key={title}
            title={title}
            item={{ path: icon }}
            onPress={() => stack.current?.swipe(direction)}
            style={styles.button}
            imageViewStyle={styles.circle}
            imageStyle={styles.icon}
            textStyle={styles.buttonText}
          />
        ))}
      </View>

      <View style={styles.bottom}>
        {!isSettings && likes < ENOUGH_LIKES ? (
          <Text
            text="Swipe Right if you like a movie. Left if you don’t. And Up for next."
            style={styles.coachLine}
          />
        ) : (
          <AppButton
            text={isSettings ? 'Done' : 'Show Recommendations'}
            icon={isSettings}
            onClick={finish}
            buttonStyle={styles.finish}
            textStyle={styles.finishText}
          />
        )}
      </View>
    </View>
  );
}

/** What makes the deck look thick. */
const CardsBelow = ({ titles }: { titles: readonly TitleRecord[] }) => (
  <>
    {!!titles[1]?.posters?.[0] && <View style={[styles.card, styles.cardBelow, styles.lowest]} />}
    {!!titles[0]?.posters?.[0] && <View style={[styles.card, styles.cardBelow]} />}
  </>
);

const BUTTONS = [
  { title: 'Dislike', icon: IMAGES.dislikeIconFeather, direction: 'left' },
  { title: 'Skip', icon: IMAGES.skip, direction: 'up' },
  { title: 'Like', icon: IMAGES.likeIconFeather, direction: 'right' },
] as const;

// On low phones the card gives way, and everything around it keeps its size.
const CARD_HEIGHT = Math.min(
  moderateScale(380),
  layout.SCREEN_HEIGHT - moderateScale(255) - verticalScale(80),
);
/** As wide as a poster of that height. */
const CARD_WIDTH = (CARD_HEIGHT * 2) / 3;
/** How far the lowest card looks out over the top one. */
const HIGHEST_EDGE = moderateScale(68) - 0.1 * CARD_HEIGHT;
const CIRCLE = moderateScale(58);

const styles = StyleSheet.create({
  page: { flex: 1, justifyContent: 'space-between' },
  header: { height: moderateScale(92), paddingTop: moderateScale(32), alignItems: 'center' },
  skipAll: {
    position: 'absolute',
    top: moderateScale(32),
    right: moderateScale(16),
    flexDirection: 'row',
    alignItems: 'center',
    height: moderateScale(26),
  },
  skipAllText: { color: color.accent, fontSize: moderateScale(14) },
  skipAllIcon: { width: moderateScale(12), height: moderateScale(12), marginLeft: moderateScale(4) },

  table: { alignItems: 'center' },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  upArrow: {
    width: moderateScale(20),
    height: moderateScale(20),
    marginBottom: HIGHEST_EDGE + moderateScale(8),
  },
  sideArrow: { width: moderateScale(20), height: moderateScale(20), marginHorizontal: moderateScale(14) },
  card: { width: CARD_WIDTH, height: CARD_HEIGHT },
  cardBelow: {
    position: 'absolute',
    borderRadius: moderateScale(18),
    backgroundColor: '#3A2465',
    transform: [{ translateY: -moderateScale(35) }, { scale: 0.9 }],
  },
  lowest: {
    backgroundColor: '#24143F',
    transform: [{ translateY: -moderateScale(68) }, { scale: 0.8 }],
  },
  noCard: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: moderateScale(24),
    borderRadius: moderateScale(18),
    borderWidth: 1,
    borderColor: color.faintBorder,
  },
  noCardText: { color: color.captionText, textAlign: 'center' },
  shadow: { width: layout.SCREEN_WIDTH - moderateScale(60), height: moderateScale(16) },

  buttons: { flexDirection: 'row', justifyContent: 'center', gap: moderateScale(30) },
  button: { alignItems: 'center' },
  circle: {
    alignItems: 'center',
    justifyContent: 'center',
    width: CIRCLE,
    height: CIRCLE,
    borderRadius: CIRCLE / 2,
    borderWidth: 1,
    borderColor: color.faintBorder,
    backgroundColor: color.quietGround,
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
  coachLine: {
    maxWidth: moderateScale(250),
    color: color.softText,
    fontSize: moderateScale(13),
    textAlign: 'center',
  },
  finish: {
    width: moderateScale(260),
    height: moderateScale(48),
    borderRadius: moderateScale(24),
    backgroundColor: color.accent,
  },
  finishText: { color: color.ink },
});
