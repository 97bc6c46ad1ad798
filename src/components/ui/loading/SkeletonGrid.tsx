import { StyleSheet, View } from 'react-native';
import { moderateScale } from '@/theme/scale';
import { SkeletonBlock } from './SkeletonBlock';

type SkeletonGridProps = {
  /** The width and height of a card's image. */
  width: number;
  height: number;
  gap?: number;
  /** The widths of the text lines below an image, as fractions of the image's width. */
  lineWidths?: readonly number[];
};

const CARDS = [0, 1, 2, 3, 4, 5, 6, 7];
const NO_LINES: readonly number[] = [];

/** Placeholder for a two-column grid. */
export const SkeletonGrid = ({
  width,
  height,
  gap = moderateScale(12),
  lineWidths = NO_LINES,
}: SkeletonGridProps) => (
  <View accessibilityLabel="Loading" style={styles.container}>
    <View
      style={[
        styles.grid,
        { width: 2 * width + gap, columnGap: gap, rowGap: lineWidths.length ? moderateScale(16) : gap },
      ]}
    >
      {CARDS.map((card) => (
        <View key={card} style={styles.card}>
          <SkeletonBlock wrapperStyle={[styles.image, { width, height }]} />
          {lineWidths.map((fraction) => (
            <SkeletonBlock key={fraction} wrapperStyle={[styles.line, { width: width * fraction }]} />
          ))}
        </View>
      ))}
    </View>
  </View>
);

const styles = StyleSheet.create({
  container: { flex: 1, alignItems: 'center', overflow: 'hidden' },
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
  card: { gap: moderateScale(8) },
  image: { borderRadius: moderateScale(8) },
  line: { height: moderateScale(11), borderRadius: 2 },
});
