import { useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Carousel } from '@/components/ui/scroll/Carousel';
import { CarouselDots } from '@/components/ui/scroll/CarouselDots';
import type { RankingEntry } from '@/constants/records';
import { moderateScale } from '@/theme/scale';
import { CarouselBannerItem } from './CarouselBannerItem';
import { CarouselSkeleton } from './CarouselSkeleton';
import type { HomeWidgetProps } from '@/scenes/home/homeWidgetProps';
import { useCarouselEntries } from './useCarouselEntries';
import { useHeaderHeight } from '@/scenes/home/useHeaderHeight';

/** A carousel of featured titles, sports and offers. It advances automatically. */
export function FeaturedCarousel({ section }: Pick<HomeWidgetProps, 'section'>) {
  const { entries, isLoading } = useCarouselEntries(section);
  const headerHeight = useHeaderHeight();
  const [activeIndex, setActiveIndex] = useState(0);
  const count = entries.length;
  const renderSlide = useCallback(
    (entry: RankingEntry, index: number) => (
      <CarouselBannerItem item={entry} index={index} carouselLength={count} />
    ),
    [count],
  );
  if (isLoading) return <CarouselSkeleton />;
  if (count === 0) return <View style={[styles.carousel, { height: headerHeight }]} />;
  return (
    <View testID="featured-carousel" style={styles.carousel}>
      <Carousel data={entries} renderItem={renderSlide} shouldAutoAdvance onIndexChange={setActiveIndex} />
      <View style={styles.dots}>
        <CarouselDots activeIndex={activeIndex} dotsLength={count} dotStyle={styles.dot} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // The images fade into this background.
  carousel: { backgroundColor: 'rgba(19,11,46,1)' },
  dots: { justifyContent: 'center', height: moderateScale(20) },
  // Fractional sizes would turn some dots into ovals.
  dot: {
    width: Math.round(moderateScale(6)),
    height: Math.round(moderateScale(6)),
    borderRadius: moderateScale(3),
    marginHorizontal: moderateScale(2),
  },
});
