import { ScrollView, StyleSheet } from 'react-native';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { layout } from '@/theme/layout';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';

/** Placeholder for the plan carousel. */
export const BannerSkeleton = () => (
  <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.strip}>
    <SkeletonBlock wrapperStyle={styles.banner} />
  </ScrollView>
);

const styles = StyleSheet.create({
  strip: { paddingHorizontal: PAGE_MARGIN, marginVertical: moderateScale(10) },
  banner: { width: layout.SCREEN_WIDTH - PAGE_MARGIN, height: moderateScale(175), borderRadius: 10 },
});
