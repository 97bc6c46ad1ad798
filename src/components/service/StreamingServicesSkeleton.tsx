import { StyleSheet, View } from 'react-native';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { PAGE_EDGE } from '@/theme/pageEdge';

export const StreamingServicesSkeleton = ({ square = false }: { square?: boolean }) => (
  <View style={styles.place}>
    <View style={styles.strip}>
      {[0, 1, 2, 3, 4].map((logo) => (
        <SkeletonBlock key={logo} wrapperStyle={square ? styles.rectangle : styles.circle} />
      ))}
    </View>
  </View>
);

const styles = StyleSheet.create({
  place: { paddingTop: 29, overflow: 'hidden' },
  strip: { flexDirection: 'row', gap: 12, height: 110, paddingTop: 10, paddingLeft: PAGE_EDGE },
  rectangle: { width: 75, height: 44, borderRadius: 6 },
  // A name of 80 stands below each.
  circle: { width: 60, height: 60, marginHorizontal: 10, borderRadius: 30 },
});
