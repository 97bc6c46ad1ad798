import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { color } from '@/theme/colors';

type CarouselDotsProps = {
  activeIndex: number;
  dotsLength: number;
  /** Size, shape and spacing of one dot. */
  dotStyle?: StyleProp<ViewStyle>;
  dotInactiveColor?: string;
};

const MAX_FULL_SIZE_DOTS = 30;

/** Returns a style that shrinks a row of more than `MAX_FULL_SIZE_DOTS` dots, so that it fits on the screen. */
export const getDotRowStyle = (count: number): ViewStyle => ({
  transform: [{ scale: Math.min(1, MAX_FULL_SIZE_DOTS / Math.max(1, count)) }],
});

export const CarouselDots = memo(function CarouselDots({
  activeIndex,
  dotsLength,
  dotStyle,
  dotInactiveColor = color.inactiveDot,
}: CarouselDotsProps) {
  return (
    <View style={[styles.row, getDotRowStyle(dotsLength)]}>
      {Array.from({ length: dotsLength }, (_dot, index) => (
        <View
          key={index}
          testID={index === activeIndex ? 'active-dot' : 'dot'}
          style={[dotStyle, { backgroundColor: index === activeIndex ? color.activeDot : dotInactiveColor }]}
        />
      ))}
    </View>
  );
});

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
});
