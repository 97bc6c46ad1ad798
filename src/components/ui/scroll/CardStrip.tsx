import { useState, type ReactNode } from 'react';
import { ScrollView, StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { moderateScale } from '@/theme/scale';
import { cardsInSight } from './cardsInSight';
import { useRowWidth } from './useRowWidth';

type CardStripProps<Item> = {
  data: readonly Item[];
  cardWidth: number;
  renderCard: (item: Item, index: number) => ReactNode;
  style?: StyleProp<ViewStyle>;
};

const GAP = moderateScale(10);
const EDGE = moderateScale(15);
/** As many as a phone shows, and one that looks out from the edge. */
const FIRST_CARDS = 4;

/**
 * Cards that scroll sideways. Those out of sight are drawn when somebody starts to scroll, or comes here by keyboard:
 * most strips of a page are only passed by.
 */
export function CardStrip<Item>({ data, cardWidth, renderCard, style }: CardStripProps<Item>) {
  const [isUsed, setIsUsed] = useState(false);
  const drawAll = isUsed ? undefined : () => setIsUsed(true);
  const row = useRowWidth();
  const first = Math.max(FIRST_CARDS, cardsInSight(cardWidth, GAP, row.width));
  const fullWidth = 2 * EDGE + data.length * (cardWidth + GAP) - GAP;
  return (
    <ScrollView
      horizontal
      onLayout={row.onLayout}
      onScroll={drawAll}
      onFocus={drawAll}
      scrollEventThrottle={16}
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={[styles.strip, { minWidth: fullWidth }, style]}
    >
      {(isUsed ? data : data.slice(0, first)).map(renderCard)}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  strip: { gap: GAP, paddingHorizontal: EDGE, marginTop: moderateScale(10) },
});
