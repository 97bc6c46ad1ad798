import { StyleSheet, View } from 'react-native';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { moderateScale } from '@/theme/scale';

export const EditorialSkeleton = () => (
  <View style={styles.column}>
    <SkeletonBlock wrapperStyle={styles.cover} />
    {[0, 1, 2].map((row) => (
      <View key={row} style={styles.row}>
        <SkeletonBlock wrapperStyle={styles.thumbnail} />
        <View style={styles.texts}>
          <SkeletonBlock wrapperStyle={styles.heading} />
          <SkeletonBlock wrapperStyle={styles.caption} />
        </View>
      </View>
    ))}
  </View>
);

const block = (width: number, height: number, borderRadius: number) => ({
  width: moderateScale(width),
  height: moderateScale(height),
  borderRadius: moderateScale(borderRadius),
});

const styles = StyleSheet.create({
  column: { gap: moderateScale(16), margin: moderateScale(10), overflow: 'hidden' },
  cover: block(360, 171, 10),
  row: { flexDirection: 'row', gap: moderateScale(12) },
  thumbnail: block(72, 83, 10),
  texts: { gap: moderateScale(16) },
  heading: block(260, 45, 2),
  caption: block(60, 12, 2),
});
