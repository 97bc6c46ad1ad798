import { StyleSheet, View } from 'react-native';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { CarouselSkeleton } from './carousel/CarouselSkeleton';
import { TitleRowSkeleton } from './titles/TitleRowSkeleton';

export const HomeSkeleton = () => (
  <View accessibilityLabel="Loading" style={styles.page}>
    <CarouselSkeleton />
    {[0, 1].map((row) => (
      <View key={row}>
        <SkeletonBlock wrapperStyle={styles.heading} />
        <TitleRowSkeleton section="" />
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden' },
  heading: {
    width: moderateScale(140),
    height: moderateScale(14),
    marginTop: moderateScale(14),
    marginLeft: PAGE_MARGIN,
    borderRadius: 2,
  },
});
