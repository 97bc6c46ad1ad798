import { useImperativeHandle, useMemo, useRef, useState, type ReactNode, type Ref } from 'react';
import { Animated, Easing, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Draggable, type DragRelease } from '@/platform/Draggable';
import { layout } from '@/theme/layout';
import { getSwipeDirection, type SwipeDirection } from './swipeDirection';

export type CardStackHandle = {
  /** Swipes the top card away, as a finger would. */
  swipe(direction: SwipeDirection): void;
};

export type Swipe = { index: number; direction: SwipeDirection; isDragged: boolean };

type CardStackProps<Card> = {
  ref?: Ref<CardStackHandle>;
  cards: readonly Card[];
  /** `offset` is how far the card has been dragged. */
  renderCard: (card: Card, offset: Animated.ValueXY) => ReactNode;
  /** Called when a card starts to leave. The next one can be swiped immediately. */
  onSwipe: (swipe: Swipe) => void;
  /** Sets the size of the stack, which each card fills. */
  style?: StyleProp<ViewStyle>;
  /** Shown when no cards are left. */
  children?: ReactNode;
};

/** How many cards underneath the top one are rendered in advance, to load their posters. */
const PRELOADED_CARDS = 3;
const { SCREEN_WIDTH, SCREEN_HEIGHT } = layout;
const OFF_SCREEN = { left: -1.4 * SCREEN_WIDTH, right: 1.4 * SCREEN_WIDTH, up: -SCREEN_HEIGHT };
/** In milliseconds. */
const MIN_EXIT_DURATION = 220;
const MAX_EXIT_DURATION = 420;
/** Keeps cards from leaving too diagonally. */
const MAX_EXIT_SLOPE = 0.6;
const AT_REST = { x: 0, y: 0, velocityX: 0, velocityY: 0 };

/** Cards on top of each other. The top one follows the finger, and leaves in the direction of the swipe. */
export function CardStack<Card>({ ref, cards, renderCard, onSwipe, style, children }: CardStackProps<Card>) {
  // Unlike the state below, this is up to date even if the user taps a button several times before the next render.
  const latestTopIndex = useRef(0);
  const [topIndex, setTopIndex] = useState(0);
  /** The index of the first card that is still on the screen. */
  const [firstVisibleIndex, setFirstVisibleIndex] = useState(0);
  const [getOffset] = useState(createOffsetGetter);

  function swipeTopCard({ direction, isDragged }: Omit<Swipe, 'index'>, release: DragRelease): void {
    const index = latestTopIndex.current;
    if (index >= cards.length) return;
    latestTopIndex.current = index + 1;
    setTopIndex(index + 1);
    createExitAnimation(getOffset(index), direction, release).start(() =>
      setFirstVisibleIndex((first) => Math.max(first, index + 1)),
    );
    onSwipe({ index, direction, isDragged });
  }
  useImperativeHandle(ref, () => ({
    swipe: (direction) => swipeTopCard({ direction, isDragged: false }, AT_REST),
  }));

  const handleRelease = (index: number, release: DragRelease) => {
    if (index !== latestTopIndex.current) return;
    const direction = getSwipeDirection(release);
    if (direction) swipeTopCard({ direction, isDragged: true }, release);
    else animateReturn(getOffset(index), release);
  };

  const renderedCards = cards
    .slice(firstVisibleIndex, topIndex + 1 + PRELOADED_CARDS)
    .map((card, position) => {
      const index = firstVisibleIndex + position;
      return (
        <StackedCard
          key={index}
          offset={getOffset(index)}
          offsetAbove={getOffset(index - 1)}
          isTop={index === topIndex}
          onRelease={(release) => handleRelease(index, release)}
        >
          {renderCard(card, getOffset(index))}
        </StackedCard>
      );
    });
  return (
    <View style={style}>
      {topIndex >= cards.length && children}
      {/* The last one rendered is on top. */}
      {renderedCards.reverse()}
    </View>
  );
}

/**
 * Returns a function that gets a card's offset. Cards grow to full size while the one above them leaves. The first card
 * has none above it, so index -1 stands for one that has already left.
 */
function createOffsetGetter() {
  const offsets = new Map([[-1, new Animated.ValueXY({ x: OFF_SCREEN.right, y: 0 })]]);
  return (index: number): Animated.ValueXY => {
    const offset = offsets.get(index) ?? new Animated.ValueXY();
    offsets.set(index, offset);
    return offset;
  };
}

/** The card continues in the direction of the drag, at about the speed of the finger. */
function createExitAnimation(
  offset: Animated.ValueXY,
  direction: SwipeDirection,
  { x, y, velocityX, velocityY }: DragRelease,
) {
  const isUp = direction === 'up';
  const [distance, speed] = isUp ? [OFF_SCREEN.up - y, velocityY] : [OFF_SCREEN[direction] - x, velocityX];
  const slope = (isUp ? x / (y || -1) : y / (x || 1)) || 0;
  const drift = Math.max(-MAX_EXIT_SLOPE, Math.min(MAX_EXIT_SLOPE, slope)) * OFF_SCREEN[direction];
  // In milliseconds. The easing starts at three times its average speed, so triple the duration to start at the speed
  // of the finger.
  const durationAtSpeed = (3000 * distance) / speed;
  return Animated.timing(offset, {
    toValue: isUp ? { x: drift, y: OFF_SCREEN.up } : { x: OFF_SCREEN[direction], y: drift },
    duration:
      durationAtSpeed > 0
        ? Math.max(MIN_EXIT_DURATION, Math.min(MAX_EXIT_DURATION, durationAtSpeed))
        : MAX_EXIT_DURATION,
    easing: Easing.out(Easing.cubic),
    useNativeDriver: true,
  });
}

const animateReturn = (offset: Animated.ValueXY, { velocityX, velocityY }: DragRelease) =>
  Animated.spring(offset, {
    toValue: { x: 0, y: 0 },
    velocity: { x: velocityX, y: velocityY },
    stiffness: 210,
    damping: 17,
    mass: 0.9,
    useNativeDriver: true,
  }).start();

type StackedCardProps = {
  offset: Animated.ValueXY;
  /** The offset of the card above. While that card leaves, this one grows to full size. */
  offsetAbove: Animated.ValueXY;
  isTop: boolean;
  onRelease: (release: DragRelease) => void;
  children: ReactNode;
};

function StackedCard({ offset, offsetAbove, isTop, onRelease, children }: StackedCardProps) {
  const transform = useMemo(() => {
    const rotate = offset.x.interpolate({
      inputRange: [-SCREEN_WIDTH, SCREEN_WIDTH],
      outputRange: ['-18deg', '18deg'],
    });
    const halfWidth = SCREEN_WIDTH / 2;
    const sidewaysProgress = offsetAbove.x.interpolate({
      inputRange: [-halfWidth, 0, halfWidth],
      outputRange: [1, 0, 1],
      extrapolate: 'clamp',
    });
    const upwardsProgress = offsetAbove.y.interpolate({
      inputRange: [-halfWidth, 0],
      outputRange: [1, 0],
      extrapolate: 'clamp',
    });
    const scale = Animated.add(sidewaysProgress, upwardsProgress).interpolate({
      inputRange: [0, 1],
      outputRange: [0.95, 1],
      extrapolate: 'clamp',
    });
    return [...offset.getTranslateTransform(), { rotate }, { scale }];
  }, [offset, offsetAbove]);

  return (
    <Draggable
      offset={offset}
      isDisabled={!isTop}
      onRelease={onRelease}
      style={[StyleSheet.absoluteFill, { transform, pointerEvents: isTop ? 'auto' : 'none' }]}
    >
      {/* Screen readers only read the top card. */}
      <View aria-hidden={!isTop} style={StyleSheet.absoluteFill}>
        {children}
      </View>
    </Draggable>
  );
}
