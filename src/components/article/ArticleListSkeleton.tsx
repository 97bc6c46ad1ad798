import { StyleSheet, View } from 'react-native';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { layout } from '@/theme/layout';
import { PAGE_EDGE } from '@/theme/pageEdge';
import { moderateScale } from '@/theme/scale';

const ROWS = [0, 1, 2, 3];

/** Holds the room of a large article and the smaller ones below it. */
export const ArticleListSkeleton = () => (
  <View style={styles.column}>
    <SkeletonBlock wrapperStyle={styles.cover} />
    <SkeletonBlock wrapperStyle={styles.heading} />
    {ROWS.map((row) => (
      <View key={row} style={styles.row}>
        <SkeletonBlock wrapperStyle={styles.thumbnail} />
        <View style={styles.texts}>
          <SkeletonBlock wrapperStyle={styles.line} />
          <SkeletonBlock wrapperStyle={styles.caption} />
        </View>
      </View>
    ))}
  </View>
);

const WIDTH = layout.SCREEN_WIDTH - 2 * PAGE_EDGE;
const line = (width: number) => ({ width, height: moderateScale(14), borderRadius: 2 });

const styles = StyleSheet.create({
  column: { gap: moderateScale(16), marginHorizontal: PAGE_EDGE, overflow: 'hidden' },
  cover: { width: WIDTH, height: (WIDTH * 9) / 16, borderRadius: moderateScale(10) },
  heading: line(WIDTH * 0.8),
  row: { flexDirection: 'row', gap: moderateScale(10) },
  thumbnail: { width: moderateScale(100), height: moderateScale(64), borderRadius: moderateScale(4) },
  texts: { justifyContent: 'center', gap: moderateScale(10) },
  line: line(WIDTH * 0.6),
  caption: line(WIDTH * 0.25),
});
