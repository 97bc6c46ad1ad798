import { useCallback, useEffect, useRef } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { useFocusEffect } from '@react-navigation/native';
import { Carousel, type CarouselHandle } from '@/components/ui/scroll/Carousel';
import { getDotRowStyle } from '@/components/ui/scroll/CarouselDots';
import { useRowWidth } from '@/components/ui/scroll/useRowWidth';
import type { RankingEntry } from '@/constants/records';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { PremiumBannerSlide } from './PremiumBannerSlide';
import { createSlideTimer } from './slideTimer';

/** The Premium tab and the partner pages advance their slides independently. */
const TIMERS = { premium: createSlideTimer(), partner: createSlideTimer() };

type BannerSliderProps = { data: readonly RankingEntry[]; page: keyof typeof TIMERS };

const renderSlide = (entry: RankingEntry) => <PremiumBannerSlide item={entry} />;

/** Full-width slides at the top of a page. They advance automatically while in view and not in use. */
export function BannerSlider({ data, page }: BannerSliderProps) {
  const timer = TIMERS[page];
  const carousel = useRef<CarouselHandle>(null);
  const currentIndex = useRef(0);
  const offset = useRef(new Animated.Value(0)).current;
  const { width, onLayout } = useRowWidth();
  const count = data.length;

  useEffect(() => timer.start(count), [timer, count]);
  useFocusEffect(
    useCallback(() => {
      timer.setCurrentIndex(currentIndex.current);
      return timer.attach({
        show(index) {
          // The carousel doesn't move while it's in use or out of sight, so reset the timer to the current slide. But
          // if an earlier slider had more slides than this one, let the timer run on until it returns to 0.
          if (index < count) timer.setCurrentIndex(currentIndex.current);
          carousel.current?.showIfIdle(index);
        },
      });
    }, [timer, count]),
  );
  const onIndexChange = useCallback(
    (index: number) => {
      currentIndex.current = index;
      timer.setCurrentIndex(index);
    },
    [timer],
  );

  return (
    <View testID="banner-slider" onLayout={onLayout}>
      <Carousel
        ref={carousel}
        data={data}
        renderItem={renderSlide}
        slideWidth={width}
        scrollOffset={offset}
        disableDimming
        onIndexChange={onIndexChange}
      />
      <View style={[styles.dots, getDotRowStyle(count)]}>
        {data.map((_entry, index) => (
          <Dot key={index} index={index} width={width} offset={offset} />
        ))}
      </View>
    </View>
  );
}

function Dot({ index, width, offset }: { index: number; width: number; offset: Animated.Value }) {
  const opacity = offset.interpolate({
    inputRange: [index - 1, index, index + 1].map((slide) => slide * width),
    outputRange: [0, 1, 0],
    extrapolate: 'clamp',
  });
  return (
    <View style={styles.dot}>
      <Animated.View style={[styles.activeDot, { opacity }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  dots: {
    flexDirection: 'row',
    justifyContent: 'center',
    marginTop: moderateScale(5),
    marginBottom: moderateScale(10),
  },
  dot: {
    width: moderateScale(6),
    height: moderateScale(6),
    marginHorizontal: moderateScale(2),
    overflow: 'hidden',
    borderRadius: moderateScale(3),
    backgroundColor: color.inactiveDot,
  },
  activeDot: { flex: 1, backgroundColor: color.activeDot },
});
