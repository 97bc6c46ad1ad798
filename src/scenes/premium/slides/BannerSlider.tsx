import { useCallback, useEffect, useRef } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { useFocusEffect } from '@react-navigation/native';
import { Carousel, type CarouselHandle } from '@/components/ui/scroll/Carousel';
import { getDotsScale } from '@/components/ui/scroll/CarouselDots';
import { useRowWidth } from '@/components/ui/scroll/useRowWidth';
import type { RankingRow } from '@/constants/records';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { PremiumBannerSlide } from './PremiumBannerSlide';
import { createSlideTimer } from './slideTimer';

/** The Premium tab and the service pages advance their slides independently. */
const CLOCKS = { premium: createSlideTimer(), partner: createSlideTimer() };

type BannerSliderProps = { data: readonly RankingRow[]; page: keyof typeof CLOCKS };

const renderSlide = (row: RankingRow) => <PremiumBannerSlide item={row} />;

/** Full-width slides at the top of a page. They advance by themselves while in view. */
export function BannerSlider({ data, page }: BannerSliderProps) {
  const clock = CLOCKS[page];
  const strip = useRef<CarouselHandle>(null);
  const place = useRef(0);
  const offset = useRef(new Animated.Value(0)).current;
  const { width, onLayout } = useRowWidth();
  const count = data.length;

  useEffect(() => clock.start(count), [clock, count]);
  useFocusEffect(
    useCallback(() => {
      clock.goOnFrom(place.current);
      return clock.attach({
        show(next) {
          // The clock only advances with the slides. Past the last one it must count on, or it would never wrap around.
          if (next < count) clock.goOnFrom(place.current);
          strip.current?.showIfIdle(next);
        },
      });
    }, [clock, count]),
  );
  const onChangeIndex = useCallback(
    (index: number) => {
      place.current = index;
      clock.goOnFrom(index);
    },
    [clock],
  );

  return (
    <View testID="banner-slider" onLayout={onLayout}>
      <Carousel
        ref={strip}
        data={data}
        renderItem={renderSlide}
        slideWidth={width}
        offset={offset}
        disableDimming
        onChangeIndex={onChangeIndex}
      />
      <View style={[styles.dots, getDotsScale(count)]}>
        {data.map((_row, index) => (
          <Dot key={index} place={index} width={width} offset={offset} />
        ))}
      </View>
    </View>
  );
}

/** Lights up as its slide comes in. */
function Dot({ place, width, offset }: { place: number; width: number; offset: Animated.Value }) {
  const opacity = offset.interpolate({
    inputRange: [place - 1, place, place + 1].map((slide) => slide * width),
    outputRange: [0, 1, 0],
    extrapolate: 'clamp',
  });
  return (
    <View style={styles.dot}>
      <Animated.View style={[styles.light, { opacity }]} />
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
    backgroundColor: color.restingDot,
  },
  light: { flex: 1, backgroundColor: color.mark },
});
