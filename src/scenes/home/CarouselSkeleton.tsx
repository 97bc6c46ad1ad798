import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { CarouselDots } from '@/components/CarouselDots';
import { SkeletonBlock } from '@/components/SkeletonBlock';
import { setStatusBarBackground } from '@/platform/statusBar';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

export function CarouselSkeleton() {
  useEffect(() => {
    setStatusBarBackground('#29146766');
    return () => setStatusBarBackground('transparent');
  }, []);
  return (
    <View style={styles.place}>
      <View style={styles.slides}>
        <ScrollView horizontal scrollEnabled={false} contentContainerStyle={styles.strip}>
          {[0, 1, 2, 3, 4].map((slide) => (
            <SkeletonBlock key={slide} wrapperStyle={styles.slide} />
          ))}
        </ScrollView>
      </View>
      <CarouselDots activeIndex={-1} dotsLength={5} dotStyle={styles.dot} dotInactiveColor="#41325C" />
    </View>
  );
}

const styles = StyleSheet.create({
  place: { backgroundColor: color.background },
  slides: { height: moderateScale(350) },
  strip: { alignItems: 'flex-end', gap: moderateScale(8) },
  slide: { width: moderateScale(360), height: moderateScale(121), borderRadius: 10 },
  dot: {
    width: moderateScale(6),
    height: moderateScale(6),
    borderRadius: moderateScale(3),
    marginHorizontal: moderateScale(3),
  },
});
