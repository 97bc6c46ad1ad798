import { StyleSheet, View } from 'react-native';
import { CarouselDots } from '@/components/ui/scroll/CarouselDots';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { color } from '@/theme/colors';
import { layout } from '@/theme/layout';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';

export const CarouselSkeleton = () => (
  <View style={styles.carousel}>
    <View style={styles.cards}>
      <SkeletonBlock wrapperStyle={styles.card} />
      <SkeletonBlock wrapperStyle={styles.card} />
    </View>
    <View style={styles.dots}>
      <CarouselDots activeIndex={-1} dotsLength={5} dotStyle={styles.dot} dotInactiveColor={color.frame} />
    </View>
  </View>
);

const styles = StyleSheet.create({
  // As tall as the carousel. The padding takes the place of the image.
  carousel: {
    paddingTop: (layout.SCREEN_WIDTH * 9) / 16 - moderateScale(20),
    backgroundColor: color.background,
  },
  cards: {
    flexDirection: 'row',
    gap: moderateScale(8),
    paddingLeft: moderateScale(27),
    overflow: 'hidden',
  },
  card: {
    flexShrink: 0,
    width: layout.SCREEN_WIDTH - PAGE_MARGIN,
    height: moderateScale(120),
    borderRadius: 10,
  },
  dots: { justifyContent: 'center', height: moderateScale(20) },
  dot: {
    width: moderateScale(6),
    height: moderateScale(6),
    borderRadius: moderateScale(3),
    marginHorizontal: moderateScale(3),
  },
});
