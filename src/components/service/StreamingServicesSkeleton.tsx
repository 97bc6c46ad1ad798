import { StyleSheet, View } from 'react-native';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { PAGE_EDGE } from '@/theme/pageEdge';
import { moderateScale } from '@/theme/scale';

export const StreamingServicesSkeleton = ({ square = false }: { square?: boolean }) => (
  <View style={styles.place}>
    <View style={[styles.strip, { height: square ? 84 : 120 }]}>
      {[0, 1, 2, 3, 4].map((logo) => (
        <SkeletonBlock key={logo} wrapperStyle={square ? styles.rectangle : styles.circle} />
      ))}
    </View>
  </View>
);

const styles = StyleSheet.create({
  // As high as the heading and the logos with their numbers.
  place: { paddingTop: moderateScale(28), overflow: 'hidden' },
  strip: { flexDirection: 'row', gap: 12, paddingTop: moderateScale(10), paddingLeft: PAGE_EDGE },
  rectangle: { width: 75, height: 44, borderRadius: 6 },
  // A name of 80 stands below each.
  circle: { width: 60, height: 60, marginHorizontal: 10, borderRadius: 30 },
});
