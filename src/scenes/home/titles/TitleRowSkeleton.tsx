import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { getScaledCardLayout, getTitleRowMinHeight } from '@/components/title/card/cardLayout';
import { getRowType } from '@/components/title/card/rowTypes';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { countVisibleCards } from '@/components/ui/scroll/countVisibleCards';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';

const GAP = moderateScale(10);
/** The widths of the lines below a poster, as fractions of the poster's width. */
const LINE_WIDTHS = [0.9, 0.55, 0.7];

export const TitleRowSkeleton = memo(function TitleRowSkeleton({ section }: { section: string }) {
  const { poster } = getScaledCardLayout(section, 'HomeScreen');
  const cards = Array.from({ length: countVisibleCards(poster.width, GAP) }, (_card, index) => index);
  const lines = getRowType(section).isWide ? LINE_WIDTHS.slice(0, 2) : LINE_WIDTHS;
  return (
    <View style={[styles.strip, { height: getTitleRowMinHeight(section) }]}>
      {cards.map((card) => (
        <View key={card} style={styles.card}>
          <SkeletonBlock wrapperStyle={poster} />
          {lines.map((fraction) => (
            <SkeletonBlock key={fraction} wrapperStyle={[styles.line, { width: poster.width * fraction }]} />
          ))}
        </View>
      ))}
    </View>
  );
});

const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    gap: GAP,
    marginTop: moderateScale(10),
    paddingLeft: PAGE_MARGIN,
    overflow: 'hidden',
  },
  card: { gap: moderateScale(8) },
  line: { height: moderateScale(10), borderRadius: 2 },
});
