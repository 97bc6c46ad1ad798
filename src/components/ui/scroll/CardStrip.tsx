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
const EDGE_PADDING = moderateScale(15);
/** Enough posters to fill a phone's screen, including one that is only partly visible. */
const MIN_INITIAL_CARDS = 4;

/**
 * A horizontal strip of cards. Most strips are never scrolled, so the cards out of sight only render when the user
 * scrolls the strip or moves the keyboard focus into it.
 */
export function CardStrip<Item>({ data, cardWidth, renderCard, style }: CardStripProps<Item>) {
  const [hasInteracted, setHasInteracted] = useState(false);
  const renderAll = hasInteracted ? undefined : () => setHasInteracted(true);
  const row = useRowWidth();
  const initialCount = Math.max(MIN_INITIAL_CARDS, countVisibleCards(cardWidth, GAP, row.width));
  // Reserves space for the cards that haven't rendered yet, so that the strip can scroll.
  const fullWidth = 2 * EDGE_PADDING + data.length * (cardWidth + GAP) - GAP;
  return (
    <ScrollView
      horizontal
      onLayout={row.onLayout}
      onScroll={renderAll}
      onFocus={renderAll}
      scrollEventThrottle={16}
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={[styles.strip, { minWidth: fullWidth }, style]}
    >
      {(hasInteracted ? data : data.slice(0, initialCount)).map(renderCard)}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  strip: { gap: GAP, paddingHorizontal: EDGE_PADDING, marginTop: moderateScale(10) },
});
