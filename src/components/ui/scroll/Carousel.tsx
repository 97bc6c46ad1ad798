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
  show(index: number, options?: { animated: boolean }): void;
  /** Shows the slide, unless the carousel is in use or out of sight. */
  showIfIdle(index: number): void;
};

type CarouselProps<Item> = {
  ref?: Ref<CarouselHandle>;
  data: readonly Item[];
  renderItem: (item: Item, index: number) => ReactNode;
  /** Defaults to the width of the row. */
  slideWidth?: number;
  /** Advances automatically, and wraps around after the last slide. */
  shouldAutoAdvance?: boolean;
  startIndex?: number;
  /** Called initially, and whenever another slide becomes the current one. */
  onIndexChange?: (index: number) => void;
  /**
   * Called initially, and when the user starts or stops using the carousel: by touching it, by focusing it with a
   * keyboard or switch, or by turning on a screen reader.
   */
  onInUseChange?: (isInUse: boolean) => void;
  /** Doesn't dim the slides next to the current one. */
  disableDimming?: boolean;
  /** Receives the scroll offset, for animations that follow the slides. */
  scrollOffset?: Animated.Value;
};

const SLIDE_INTERVAL = 5000;

/**
 * A row of slides that snaps to one slide at a time. It uses native scrolling, so it works with touch, mouse and scroll
 * wheel. It doesn't advance while it is in use (see `onInUseChange`).
 */
export function Carousel<Item>({
  ref,
  data,
  renderItem,
  slideWidth: customWidth,
  shouldAutoAdvance = false,
  startIndex = 0,
  onIndexChange,
  onInUseChange,
  disableDimming = false,
  scrollOffset: externalOffset,
}: CarouselProps<Item>) {
  const containerRef = useRef<View>(null);
  const scrollRef = useRef<ScrollView>(null);
  const row = useRowWidth();
  const slideWidth = customWidth ?? row.width;
  const { offset, onScroll, index, furthestIndex } = useSlidePosition(startIndex, slideWidth, externalOffset);
  const [isTouched, setIsTouched] = useState(false);
  const [isFocused, setIsFocused] = useState(false);
  const isInUse = useIsScreenReaderOn() || isTouched || isFocused;
  const isPageFocused = useIsFocused();
  const count = data.length;

  useEffect(() => {
    onIndexChange?.(index);
    // eslint-disable-next-line react-hooks/exhaustive-deps -- reports slide changes, not new callbacks
  }, [index]);

  const show = (target: number, { animated } = { animated: true }) =>
    scrollRef.current?.scrollTo({ x: target * slideWidth, animated });
  const showIfIdle = (target: number) => {
    if (isInUse) return;
    // Don't move while the user has scrolled the carousel out of sight.
    containerRef.current?.measureInWindow((_x, y, _width, height) => {
      if (y + height > 0 && y < Dimensions.get('window').height) show(target);
    });
  };
  useImperativeHandle(ref, () => ({ show, showIfIdle }));

  useEffect(() => {
    onInUseChange?.(isInUse);
    // eslint-disable-next-line react-hooks/exhaustive-deps -- reports changes, not new callbacks
  }, [isInUse]);

  useEffect(() => {
    if (!shouldAutoAdvance || !isPageFocused || isInUse || count < 2) return;
    const timer = setInterval(() => showIfIdle((index + 1) % count), SLIDE_INTERVAL);
    return () => clearInterval(timer);
    // eslint-disable-next-line react-hooks/exhaustive-deps -- `showIfIdle` only depends on these
  }, [shouldAutoAdvance, isPageFocused, isInUse, index, count, slideWidth]);

  const onlyForMouse = (handleEvent: () => void) => (event: PointerEvent) => {
    if (event.nativeEvent.pointerType === 'mouse') handleEvent();
  };

  return (
    <View
      ref={containerRef}
      collapsable={false}
      onLayout={row.onLayout}
      onFocus={(event) => setIsFocused(isFromKeyboardOrSwitch(event))}
      onBlur={() => setIsFocused(false)}
      onTouchStart={() => setIsTouched(true)}
      onTouchEnd={() => setIsTouched(false)}
      onTouchCancel={() => setIsTouched(false)}
      onPointerDown={onlyForMouse(() => setIsTouched(true))}
      onPointerUp={onlyForMouse(() => setIsTouched(false))}
      onPointerLeave={onlyForMouse(() => setIsTouched(false))}
    >
      <Animated.ScrollView
        ref={scrollRef}
        horizontal
        pagingEnabled
        snapToInterval={slideWidth}
        disableIntervalMomentum
        decelerationRate="fast"
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={onScroll}
        // Scrolls to the initial slide, and back to the current one when the slide width changes.
        onContentSizeChange={() => index > 0 && show(index, { animated: false })}
      >
        {data.map((item, itemIndex) => (
          <Slide
            key={itemIndex}
            index={itemIndex}
            offset={disableDimming ? undefined : offset}
            width={slideWidth}
          >
            {/* A slide stays empty until the carousel has reached the one before it. */}
            {itemIndex <= furthestIndex + 1 && renderItem(item, itemIndex)}
          </Slide>
        ))}
      </Animated.ScrollView>
    </View>
  );
}

function useSlidePosition(startIndex: number, slideWidth: number, externalOffset?: Animated.Value) {
  const [position, setPosition] = useState({ index: startIndex, furthestIndex: startIndex });
  const [defaultOffset] = useState(() => new Animated.Value(startIndex * slideWidth));
  const offset = externalOffset ?? defaultOffset;
  const onScroll = useMemo(() => {
    const listener = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
      const index = Math.round(nativeEvent.contentOffset.x / slideWidth);
      setPosition((previous) =>
        previous.index === index
          ? previous
          : { index, furthestIndex: Math.max(previous.furthestIndex, index) },
      );
    };
    return Animated.event([{ nativeEvent: { contentOffset: { x: offset } } }], {
      useNativeDriver: true,
      listener,
    });
  }, [offset, slideWidth]);
  return { offset, onScroll, ...position };
}

type SlideProps = { index: number; offset?: Animated.Value; width: number; children: ReactNode };

/** With an `offset`, slides next to the current one are dimmed. */
function Slide({ index, offset, width, children }: SlideProps) {
  const opacity = useMemo(
    () =>
      offset?.interpolate({
        inputRange: [(index - 1) * width, index * width, (index + 1) * width],
        outputRange: [0.7, 1, 0.7],
        extrapolate: 'clamp',
      }),
    [offset, index, width],
  );
  const style = [styles.slide, { width }];
  if (!opacity) return <View style={style}>{children}</View>;
  return <Animated.View style={[style, { opacity }]}>{children}</Animated.View>;
}

const styles = StyleSheet.create({ slide: { flexShrink: 0 } });
