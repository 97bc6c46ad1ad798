import { useState, type ReactNode } from 'react';
import { ScrollView, StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { moderateScale } from '@/theme/scale';
import { countVisibleCards } from './countVisibleCards';
import { useRowWidth } from './useRowWidth';

type CardStripProps<Item> = {
  data: readonly Item[];
  cardWidth: number;
  renderCard: (item: Item, index: number) => ReactNode;
  style?: StyleProp<ViewStyle>;
};

const GAP = moderateScale(10);
const EDGE = moderateScale(15);
/** As many as fit on a phone, including one that is partly visible. */
const FIRST_CARDS = 4;

/**
 * A horizontal strip of cards. Those out of sight are rendered once the user scrolls the strip or gives it keyboard
 * focus, because users pass by most strips.
 */
export function CardStrip<Item>({ data, cardWidth, renderCard, style }: CardStripProps<Item>) {
  const [isUsed, setIsUsed] = useState(false);
  const drawAll = isUsed ? undefined : () => setIsUsed(true);
  const row = useRowWidth();
  const first = Math.max(FIRST_CARDS, countVisibleCards(cardWidth, GAP, row.width));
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
