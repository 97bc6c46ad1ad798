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
import { isFromKeyboardOrSwitch } from '@/platform/isFromKeyboardOrSwitch';
import { useRowWidth } from './useRowWidth';

export type CarouselHandle = {
  show(place: number, animated?: boolean): void;
  /** Shows the slide, unless the user holds or reads the slides or can't see them. */
  turnTo(place: number): void;
};

type CarouselProps<Item> = {
  ref?: Ref<CarouselHandle>;
  data: readonly Item[];
  renderItem: (item: Item, index: number) => ReactNode;
  /** Defaults to the width of the row. */
  slideWidth?: number;
  /** Advances automatically, and wraps around after the last slide. */
  isPlaying?: boolean;
  /** The initial slide. */
  startIndex?: number;
  onChangeIndex?: (index: number) => void;
  /** Reports whether the slides are touched, have keyboard focus or may be read by a screen reader. */
  onHeldChange?: (isHeld: boolean) => void;
  /** Doesn't dim the slides next to the current one. */
  disableDimming?: boolean;
  /** Receives the scroll offset, for animations that follow the slides. */
  offset?: Animated.Value;
};

const SLIDE_INTERVAL = 5000;

/**
 * Slides side by side, one of which is current. It uses native scrolling, so it works with touch, wheel and mouse. It
 * doesn't advance while the user holds or reads it.
 */
export function Carousel<Item>({
  ref,
  data,
  renderItem,
  slideWidth: wantedWidth,
  isPlaying = false,
  startIndex = 0,
  onChangeIndex,
  onHeldChange,
  disableDimming = false,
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
    // eslint-disable-next-line react-hooks/exhaustive-deps -- reports slide changes, not new callbacks
  }, [index]);

  const show = (place: number, animated = true) =>
    strip.current?.scrollTo({ x: place * slideWidth, animated });
  const turnTo = (place: number) => {
    if (isHeld) return;
    // Don't move while the user has scrolled the carousel out of sight.
    box.current?.measureInWindow((_x, y, _width, height) => {
      if (y + height > 0 && y < Dimensions.get('window').height) show(place);
    });
  };
  useImperativeHandle(ref, () => ({ show, turnTo }));

  useEffect(() => {
    onHeldChange?.(isHeld);
    // eslint-disable-next-line react-hooks/exhaustive-deps -- reports changes, not new callbacks
  }, [isHeld]);

  useEffect(() => {
    if (!isPlaying || !isInFront || isHeld || count < 2) return;
    const timer = setInterval(() => turnTo((index + 1) % count), SLIDE_INTERVAL);
    return () => clearInterval(timer);
    // eslint-disable-next-line react-hooks/exhaustive-deps -- `turnTo` depends on these alone
  }, [isPlaying, isInFront, isHeld, index, count, slideWidth]);

  const byMouse = (isDown: boolean) => (event: PointerEvent) => {
    if (event.nativeEvent.pointerType === 'mouse') setIsTouched(isDown);
  };

  return (
    <View
      ref={box}
      collapsable={false}
      onLayout={row.onLayout}
      onFocus={(event) => setIsFocused(isFromKeyboardOrSwitch(event))}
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
          <Slide key={place} place={place} offset={disableDimming ? undefined : offset} width={slideWidth}>
            {/* Slides that the user hasn't come near yet are empty boxes. */}
            {place <= furthest + 1 && renderItem(item, place)}
          </Slide>
        ))}
      </Animated.ScrollView>
    </View>
  );
}

/** Tracks the scroll offset, the nearest slide and the furthest one reached so far. */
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

/** Given an offset, dims itself when it is next to the current slide. */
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
