import { StyleSheet, View } from 'react-native';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { countVisibleCards } from '@/components/ui/scroll/countVisibleCards';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';

const RECTANGLE = { width: 75, height: 44, borderRadius: 6 };
const GAP = 12;
const LOGO_INDEXES = Array.from({ length: countVisibleCards(RECTANGLE.width, GAP) }, (_logo, index) => index);

export const StreamingServicesSkeleton = ({ hasRectangularLogos }: { hasRectangularLogos: boolean }) => (
  <View style={styles.container}>
    {/* As tall as the logos and the text below them. */}
    <View style={[styles.strip, { height: hasRectangularLogos ? 84 : 120 }]}>
      {LOGO_INDEXES.map((index) => (
        <SkeletonBlock key={index} wrapperStyle={hasRectangularLogos ? RECTANGLE : styles.circle} />
      ))}
    </View>
  </View>
);

const styles = StyleSheet.create({
  // Leaves room for the heading.
  container: { paddingTop: moderateScale(28), overflow: 'hidden' },
  strip: { flexDirection: 'row', gap: GAP, paddingTop: moderateScale(10), paddingLeft: PAGE_MARGIN },
  // Including its margins, the circle is as wide as the name below each logo.
  circle: { width: 60, height: 60, marginHorizontal: 10, borderRadius: 30 },
});
