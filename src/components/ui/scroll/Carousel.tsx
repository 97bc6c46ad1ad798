import { useEffect, useImperativeHandle, useMemo, useRef, useState, type ReactNode, type Ref } from 'react';
import {
  Animated,
  Dimensions,
  StyleSheet,
  View,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type PointerEvent,
  type ScrollView,
} from 'react-native';
import { useIsFocused } from '@react-navigation/native';
import { useIsScreenReaderOn } from '@/platform/screenReader';
import { isWithoutFinger } from '@/platform/withoutFinger';
import { useRowWidth } from './useRowWidth';

export type CarouselHandle = {
  show(place: number, animated?: boolean): void;
  /** Shows it if nobody holds or reads the slides, and somebody can see them. */
  turnTo(place: number): void;
};

type CarouselProps<Item> = {
  ref?: Ref<CarouselHandle>;
  data: readonly Item[];
  renderItem: (item: Item, index: number) => ReactNode;
  /** As wide as the row, unless it says otherwise. */
  slideWidth?: number;
  /** Goes on to the next slide by itself, and from the last one back to the first. */
  isPlaying?: boolean;
  /** The slide that is shown first. */
  startIndex?: number;
  onChangeIndex?: (index: number) => void;
  /** Whether somebody has a finger or a keyboard's focus on the slides, or hears them read. */
  onHold?: (isHeld: boolean) => void;
  /** The neighbours of the chosen slide are as bright as the slide itself. */
  evenlyLit?: boolean;
  /** Follows the slides, for what moves with them. */
  offset?: Animated.Value;
};

const SLIDE_TIME = 5000;

/**
 * Slides side by side, of which one is chosen. It scrolls as the phone or browser scrolls everything else, so it
 * follows a finger, a wheel and a mouse. While somebody holds or reads it, it waits.
 */
export function Carousel<Item>({
  ref,
  data,
  renderItem,
  slideWidth: wantedWidth,
  isPlaying = false,
  startIndex = 0,
  onChangeIndex,
  onHold,
  evenlyLit = false,
  offset: outerOffset,
}: CarouselProps<Item>) {
  const box = useRef<View>(null);
  const strip = useRef<ScrollView>(null);
  const row = useRowWidth();
  const slideWidth = wantedWidth ?? row.width;
  const { offset, onScroll, index, furthest } = useScrolledSlide(startIndex, slideWidth, outerOffset);
  const [isTouched, setIsTouched] = useState(false);
  const [isFocused, setIsFocused] = useState(false);
  const isHeld = useIsScreenReaderOn() || isTouched || isFocused;
  const isInFront = useIsFocused();
  const count = data.length;

  useEffect(() => {
    onChangeIndex?.(index);
    // eslint-disable-next-line react-hooks/exhaustive-deps -- tells of slides, not of a new listener
  }, [index]);

  const show = (place: number, animated = true) =>
    strip.current?.scrollTo({ x: place * slideWidth, animated });
  const turnTo = (place: number) => {
    if (isHeld) return;
    // Somebody further down the page does not see it move.
    box.current?.measureInWindow((_x, y, _width, height) => {
      if (y + height > 0 && y < Dimensions.get('window').height) show(place);
    });
  };
  useImperativeHandle(ref, () => ({ show, turnTo }));

  useEffect(() => {
    onHold?.(isHeld);
    // eslint-disable-next-line react-hooks/exhaustive-deps -- tells of the slides, not of a new listener
  }, [isHeld]);

  useEffect(() => {
    if (!isPlaying || !isInFront || isHeld || count < 2) return;
    const timer = setInterval(() => turnTo((index + 1) % count), SLIDE_TIME);
    return () => clearInterval(timer);
    // eslint-disable-next-line react-hooks/exhaustive-deps -- `turnTo` goes by these alone
  }, [isPlaying, isInFront, isHeld, index, count, slideWidth]);

  const byMouse = (isDown: boolean) => (event: PointerEvent) => {
    if (event.nativeEvent.pointerType === 'mouse') setIsTouched(isDown);
  };

  return (
    <View
      ref={box}
      collapsable={false}
      onLayout={row.onLayout}
      onFocus={(event) => setIsFocused(isWithoutFinger(event))}
      onBlur={() => setIsFocused(false)}
      onTouchStart={() => setIsTouched(true)}
      onTouchEnd={() => setIsTouched(false)}
      onTouchCancel={() => setIsTouched(false)}
      onPointerDown={byMouse(true)}
      onPointerUp={byMouse(false)}
      onPointerLeave={byMouse(false)}
    >
      <Animated.ScrollView
        ref={strip}
        horizontal
        pagingEnabled
        snapToInterval={slideWidth}
        disableIntervalMomentum
        decelerationRate="fast"
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={onScroll}
        onContentSizeChange={() => index > 0 && show(index, false)}
      >
        {data.map((item, place) => (
          <Slide key={place} place={place} offset={evenlyLit ? undefined : offset} width={slideWidth}>
            {/* Slides that nobody has come near yet cost nothing but their room. */}
            {place <= furthest + 1 && renderItem(item, place)}
          </Slide>
        ))}
      </Animated.ScrollView>
    </View>
  );
}

/** Follows the strip, and knows the slide it is nearest to and the last one it has reached so far. */
function useScrolledSlide(startIndex: number, slideWidth: number, outerOffset?: Animated.Value) {
  const [place, setPlace] = useState({ index: startIndex, furthest: startIndex });
  const [ownOffset] = useState(() => new Animated.Value(startIndex * slideWidth));
  const offset = outerOffset ?? ownOffset;
  const onScroll = useMemo(() => {
    const listener = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
      const index = Math.round(nativeEvent.contentOffset.x / slideWidth);
      setPlace((before) =>
        before.index === index ? before : { index, furthest: Math.max(before.furthest, index) },
      );
    };
    return Animated.event([{ nativeEvent: { contentOffset: { x: offset } } }], {
      useNativeDriver: true,
      listener,
    });
  }, [offset, slideWidth]);
  return { offset, onScroll, ...place };
}

type SlideProps = { place: number; offset?: Animated.Value; width: number; children: ReactNode };

/** With an offset, the neighbours of the chosen slide are dimmed. */
function Slide({ place, offset, width, children }: SlideProps) {
  const opacity = useMemo(
    () =>
      offset?.interpolate({
        inputRange: [(place - 1) * width, place * width, (place + 1) * width],
        outputRange: [0.7, 1, 0.7],
        extrapolate: 'clamp',
      }),
    [offset, place, width],
  );
  const style = [styles.slide, { width }];
  if (!opacity) return <View style={style}>{children}</View>;
  return <Animated.View style={[style, { opacity }]}>{children}</Animated.View>;
}

const styles = StyleSheet.create({ slide: { flexShrink: 0 } });
