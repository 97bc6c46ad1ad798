import { StyleSheet, View } from 'react-native';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { countVisibleCards } from '@/components/ui/scroll/countVisibleCards';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';

const RECTANGLE = { width: 75, height: 44, borderRadius: 6 };
const GAP = 12;
const LOGOS = Array.from({ length: countVisibleCards(RECTANGLE.width, GAP) }, (_logo, index) => index);

export const StreamingServicesSkeleton = ({ hasRectangles }: { hasRectangles: boolean }) => (
  <View style={styles.container}>
    <View style={[styles.strip, { height: hasRectangles ? 84 : 120 }]}>
      {LOGOS.map((logo) => (
        <SkeletonBlock key={logo} wrapperStyle={hasRectangles ? RECTANGLE : styles.circle} />
      ))}
    </View>
  </View>
);

const styles = StyleSheet.create({
  // Leaves room for the heading. The strip is as tall as the logos with the texts below them.
  container: { paddingTop: moderateScale(28), overflow: 'hidden' },
  strip: { flexDirection: 'row', gap: GAP, paddingTop: moderateScale(10), paddingLeft: PAGE_MARGIN },
  // The name below each logo is 80 wide.
  circle: { width: 60, height: 60, marginHorizontal: 10, borderRadius: 30 },
});
