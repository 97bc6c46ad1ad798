import type { Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import { TryAgainButton } from '@/components/page/error/TryAgainButton';
import { Text } from '@/components/ui/text/Text';
import type { TitleRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { layout } from '@/theme/layout';
import { moderateScale, verticalScale } from '@/theme/scale';
import { CardStack, type CardStackHandle, type Swipe } from './CardStack';
import { SwipeCardFace } from './SwipeCardFace';

type CardStackWithArrowsProps = {
  ref: Ref<CardStackHandle>;
  /** The page's height, without the phone's navigation bar and the offline banner. */
  pageHeight: number;
  cards: TitleRecord[];
  topIndex: number;
  onSwipe: (swipe: Swipe) => void;
  /** Loads the cards again. Only set if they failed to load. */
  onTryAgain?: () => void;
};

export function CardStackWithArrows({
  ref,
  pageHeight,
  cards,
  topIndex,
  onSwipe,
  onTryAgain,
}: CardStackWithArrowsProps) {
  const cardSize = getCardSize(pageHeight);
  return (
    <View testID="deck" style={styles.deck}>
      <Image
        source={IMAGES.swipeUp}
        contentFit="contain"
        style={[styles.upArrow, { marginBottom: getStackEdgeHeight(cardSize.height) + moderateScale(8) }]}
      />
      <View style={styles.row}>
        <Image source={IMAGES.swipeLeft} contentFit="contain" style={styles.sideArrow} />
        <View style={styles.cards}>
          <CardsBelow titles={cards.slice(topIndex + 1)} size={cardSize} />
          <CardStack
            ref={ref}
            cards={cards}
            renderCard={(title, offset) => <SwipeCardFace title={title} offset={offset} />}
            onSwipe={onSwipe}
            style={cardSize}
          >
            <View style={styles.emptyDeck}>
              <Text text="Nothing to rate right now" style={styles.emptyDeckText} />
              {onTryAgain && <TryAgainButton errorKey="deckerror" handleTryAgain={onTryAgain} />}
            </View>
          </CardStack>
        </View>
        <Image source={IMAGES.swipeRight} contentFit="contain" style={styles.sideArrow} />
      </View>
      <Image source={IMAGES.card_shadow} contentFit="fill" style={styles.shadow} />
    </View>
  );
}

/** The next two cards in the stack, of which only the upper edges are visible. */
const CardsBelow = ({ titles, size }: { titles: readonly TitleRecord[]; size: CardSize }) => (
  <>
    {!!titles[1]?.posters?.[0] && <View style={[size, styles.cardBelow, styles.lowestCard]} />}
    {!!titles[0]?.posters?.[0] && <View style={[size, styles.cardBelow]} />}
  </>
);

type CardSize = { width: number; height: number };

/** The card has the proportions of a poster. On short pages, it shrinks to fit between the other elements. */
function getCardSize(pageHeight: number): CardSize {
  const height = Math.min(moderateScale(380), pageHeight - moderateScale(255) - verticalScale(80));
  return { width: (height * 2) / 3, height };
}

/** The height of the visible edges of the next two cards. */
const getStackEdgeHeight = (cardHeight: number) => moderateScale(68) - 0.1 * cardHeight;

const styles = StyleSheet.create({
  deck: { alignItems: 'center' },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  upArrow: { width: moderateScale(20), height: moderateScale(20) },
  sideArrow: { width: moderateScale(20), height: moderateScale(20), marginHorizontal: moderateScale(14) },
  /** Cards cover the arrows when dragged to the side. */
  cards: { zIndex: 1 },
  cardBelow: {
    position: 'absolute',
    borderRadius: moderateScale(18),
    backgroundColor: '#3A2465',
    transform: [{ translateY: -moderateScale(35) }, { scale: 0.9 }],
  },
  lowestCard: {
    backgroundColor: color.block,
    transform: [{ translateY: -moderateScale(68) }, { scale: 0.8 }],
  },
  emptyDeck: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(24),
    padding: moderateScale(24),
    borderRadius: moderateScale(18),
    borderWidth: 1,
    borderColor: color.faintBorder,
  },
  emptyDeckText: { color: color.captionText, textAlign: 'center' },
  shadow: { width: layout.SCREEN_WIDTH - moderateScale(60), height: moderateScale(16) },
});
