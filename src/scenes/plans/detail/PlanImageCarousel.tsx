import { useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import type { ImageStyle } from 'expo-image';
import { Carousel } from '@/components/ui/scroll/Carousel';
import { CarouselDots } from '@/components/ui/scroll/CarouselDots';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

type PlanImageCarouselProps = {
  /** Image URLs. Only the initial list is used. */
  data: (string | undefined)[];
  imageContainerStyle?: StyleProp<ImageStyle>;
  paginationContainerStyle?: StyleProp<ViewStyle>;
};

export function PlanImageCarousel({
  data,
  imageContainerStyle,
  paginationContainerStyle,
}: PlanImageCarouselProps) {
  const [imageUrls] = useState(() => data.filter((url) => !!url));
  const [activeIndex, setActiveIndex] = useState(0);
  if (imageUrls.length === 0) return null;
  return (
    <View>
      <Carousel
        data={imageUrls}
        shouldAutoAdvance
        disableDimming
        onIndexChange={setActiveIndex}
        renderItem={(url) => (
          <Image source={url} transition={150} style={[styles.image, imageContainerStyle]} />
        )}
      />
      <View style={[styles.dots, paginationContainerStyle]}>
        <CarouselDots
          activeIndex={activeIndex}
          dotsLength={imageUrls.length}
          dotStyle={styles.dot}
          dotInactiveColor="#D5CBE6"
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  image: {
    marginHorizontal: moderateScale(20),
    borderRadius: moderateScale(10),
    backgroundColor: color.blockOnWhite,
  },
  dots: { marginTop: moderateScale(10) },
  dot: { width: 7, height: 7, marginHorizontal: 3, borderRadius: 4 },
});
