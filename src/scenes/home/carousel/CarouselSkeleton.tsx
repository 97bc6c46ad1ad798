import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { CarouselDots } from '@/components/ui/scroll/CarouselDots';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { setStatusBarBackground } from '@/platform/statusBar';
import { color } from '@/theme/colors';
import { layout } from '@/theme/layout';
import { moderateScale } from '@/theme/scale';

export function CarouselSkeleton() {
  useEffect(() => {
    setStatusBarBackground('#29146766');
    return () => setStatusBarBackground('transparent');
  }, []);
  return (
    <View style={styles.place}>
      <ScrollView horizontal scrollEnabled={false} contentContainerStyle={styles.strip}>
        {[0, 1, 2, 3, 4].map((slide) => (
          <SkeletonBlock key={slide} wrapperStyle={styles.slide} />
        ))}
      </ScrollView>
      <View style={styles.dots}>
        <CarouselDots activeIndex={-1} dotsLength={5} dotStyle={styles.dot} dotInactiveColor="#41325C" />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // As high as the carousel, with the blocks where its cards will be.
  place: {
    paddingTop: (layout.SCREEN_WIDTH * 9) / 16 - moderateScale(20),
    backgroundColor: color.background,
  },
  strip: { gap: moderateScale(8), paddingLeft: moderateScale(27) },
  slide: { width: moderateScale(360), height: moderateScale(120), borderRadius: 10 },
  dots: { justifyContent: 'center', height: moderateScale(20) },
  dot: {
    width: moderateScale(6),
    height: moderateScale(6),
    borderRadius: moderateScale(3),
    marginHorizontal: moderateScale(3),
  },
});
