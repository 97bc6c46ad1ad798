import { StyleSheet, View } from 'react-native';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { countVisibleCards } from '@/components/ui/scroll/countVisibleCards';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';

const RECTANGLE = { width: 75, height: 44, borderRadius: 6 };
const GAP = 12;
const LOGOS = Array.from({ length: countVisibleCards(RECTANGLE.width, GAP) }, (_logo, index) => index);

export const StreamingServicesSkeleton = ({ square }: { square: boolean }) => (
  <View style={styles.container}>
    <View style={[styles.strip, { height: square ? 84 : 120 }]}>
      {LOGOS.map((logo) => (
        <SkeletonBlock key={logo} wrapperStyle={square ? RECTANGLE : styles.circle} />
      ))}
    </View>
  </View>
);

const styles = StyleSheet.create({
  // As tall as the heading and the logos with their numbers.
  container: { paddingTop: moderateScale(28), overflow: 'hidden' },
  strip: { flexDirection: 'row', gap: GAP, paddingTop: moderateScale(10), paddingLeft: PAGE_MARGIN },
  // The name below each logo is 80 wide.
  circle: { width: 60, height: 60, marginHorizontal: 10, borderRadius: 30 },
});
