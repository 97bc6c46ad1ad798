import { StyleSheet, View } from 'react-native';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { layout } from '@/theme/layout';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';

const ROWS = [0, 1, 2, 3];

type ArticleListSkeletonProps = {
  /** Whether to leave room for a publisher. False for the listicles on Home, which are our own. */
  hasPublisher?: boolean;
};

/** Placeholder for a large article and the smaller ones below it. */
export const ArticleListSkeleton = ({ hasPublisher = true }: ArticleListSkeletonProps) => (
  <View style={styles.list}>
    <SkeletonBlock wrapperStyle={styles.cover} />
    <View style={[styles.coverText, hasPublisher && styles.textWithPublisher]}>
      <SkeletonBlock wrapperStyle={styles.heading} />
      {hasPublisher && <SkeletonBlock wrapperStyle={styles.caption} />}
    </View>
    {ROWS.map((row) => (
      <View key={row} style={styles.row}>
        <SkeletonBlock wrapperStyle={styles.thumbnail} />
        <View style={styles.rowText}>
          <SkeletonBlock wrapperStyle={styles.line} />
          <SkeletonBlock wrapperStyle={styles.caption} />
        </View>
      </View>
    ))}
  </View>
);

const COVER_WIDTH = layout.SCREEN_WIDTH - 2 * PAGE_MARGIN;
const createLineStyle = (width: number) => ({ width, height: moderateScale(14), borderRadius: 2 });
/** The divider below each article, with its margins. */
const DIVIDER_HEIGHT = 1 + 2 * moderateScale(12);

const styles = StyleSheet.create({
  list: { marginTop: moderateScale(10), marginHorizontal: PAGE_MARGIN, overflow: 'hidden' },
  cover: { width: COVER_WIDTH, height: (COVER_WIDTH * 9) / 16, borderRadius: moderateScale(8) },
  // Fits a one-line headline.
  coverText: {
    gap: moderateScale(14),
    height: moderateScale(37) + DIVIDER_HEIGHT,
    paddingTop: moderateScale(14),
  },
  // Fits a two-line headline and the publisher.
  textWithPublisher: { height: moderateScale(73) + DIVIDER_HEIGHT },
  heading: createLineStyle(COVER_WIDTH * 0.8),
  row: { flexDirection: 'row', gap: moderateScale(10), marginBottom: DIVIDER_HEIGHT },
  thumbnail: { width: moderateScale(100), height: moderateScale(64), borderRadius: moderateScale(4) },
  rowText: { justifyContent: 'center', gap: moderateScale(10) },
  line: createLineStyle(COVER_WIDTH * 0.6),
  caption: createLineStyle(COVER_WIDTH * 0.25),
});
