import { useImperativeHandle, useMemo, useRef, useState, type ReactNode, type Ref } from 'react';
import { Animated, Easing, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Draggable, type DragRelease } from '@/platform/Draggable';
import { layout } from '@/theme/layout';
import { getSwipeDirection, type Direction } from './swipeRule';

export type CardStackHandle = {
  /** Swipes the top card away, as a finger would. */
  swipe(direction: Direction): void;
};

export type Swipe = { index: number; direction: Direction; isByFinger: boolean };

type CardStackProps<Card> = {
  ref?: Ref<CardStackHandle>;
  cards: readonly Card[];
  /** `offset` is how far the card has been dragged from its place. */
  renderCard: (card: Card, offset: Animated.ValueXY) => ReactNode;
  /** Called when a card starts to leave. The next one can be swiped at once. */
  onSwipe: (swipe: Swipe) => void;
  /** Each card is as large as the stack. */
  style?: StyleProp<ViewStyle>;
  /** Shown when no cards are left. */
  children?: ReactNode;
};

/** How many cards below the top one are already rendered, so that their pictures load in time. */
const PRELOADED_CARDS = 3;
const { SCREEN_WIDTH, SCREEN_HEIGHT } = layout;
const OFF_SCREEN = { left: -1.4 * SCREEN_WIDTH, right: 1.4 * SCREEN_WIDTH, up: -SCREEN_HEIGHT };
/** Milliseconds. */
const MAX_EXIT_DURATION = 420;
const AT_REST = { x: 0, y: 0, speedX: 0, speedY: 0 };

/** Cards on top of each other. The top one follows the finger, and leaves in the direction of the swipe. */
export function CardStack<Card>({ ref, cards, renderCard, onSwipe, style, children }: CardStackProps<Card>) {
  // A ref as well, because several presses may come before the next render.
  const nextTop = useRef(0);
  const [top, setTop] = useState(0);
  /** The cards before this one have left the screen. */
  const [firstInSight, setFirstInSight] = useState(0);
  const [offsetOf] = useState(createOffsets);

  function send(direction: Direction, release: DragRelease, isByFinger: boolean): void {
    const index = nextTop.current;
    if (index >= cards.length) return;
    nextTop.current = index + 1;
    setTop(index + 1);
    animateExit(offsetOf(index), direction, release).start(() =>
      setFirstInSight((first) => Math.max(first, index + 1)),
    );
    onSwipe({ index, direction, isByFinger });
  }
  useImperativeHandle(ref, () => ({ swipe: (direction) => send(direction, AT_REST, false) }));

  const letGo = (index: number, release: DragRelease) => {
    if (index !== nextTop.current) return;
    const direction = getSwipeDirection(release);
    if (direction) send(direction, release, true);
    else animateReturn(offsetOf(index), release);
  };

  const inSight = cards.slice(firstInSight, top + 1 + PRELOADED_CARDS).map((card, place) => {
    const index = firstInSight + place;
    return (
      <StackedCard
        key={index}
        offset={offsetOf(index)}
        offsetAbove={offsetOf(index - 1)}
        isTop={index === top}
        onRelease={(release) => letGo(index, release)}
      >
        {renderCard(card, offsetOf(index))}
      </StackedCard>
    );
  });
  return (
    <View style={style}>
      {top >= cards.length && children}
      {/* The last one rendered is on top. */}
      {inSight.reverse()}
    </View>
  );
}

/** Returns a function for each card's offset. Index -1 counts as gone, so that the first card is in front. */
function createOffsets() {
  const offsets = new Map([[-1, new Animated.ValueXY({ x: OFF_SCREEN.right, y: 0 })]]);
  return (index: number): Animated.ValueXY => {
    const offset = offsets.get(index) ?? new Animated.ValueXY();
    offsets.set(index, offset);
    return offset;
  };
}

/** The card continues in the direction of the drag, at the speed of the finger. */
function animateExit(offset: Animated.ValueXY, direction: Direction, { x, y, speedX, speedY }: DragRelease) {
  const isUp = direction === 'up';
  const [way, speed] = isUp ? [OFF_SCREEN.up - y, speedY] : [OFF_SCREEN[direction] - x, speedX];
  const slope = (isUp ? x / (y || -1) : y / (x || 1)) || 0;
  const aside = Math.max(-0.6, Math.min(0.6, slope)) * OFF_SCREEN[direction];
  // This easing begins at three times the average speed.
  const atThisSpeed = (3000 * way) / speed;
  return Animated.timing(offset, {
    toValue: isUp ? { x: aside, y: OFF_SCREEN.up } : { x: OFF_SCREEN[direction], y: aside },
    duration: atThisSpeed > 0 ? Math.max(220, Math.min(MAX_EXIT_DURATION, atThisSpeed)) : MAX_EXIT_DURATION,
    easing: Easing.out(Easing.cubic),
    useNativeDriver: true,
  });
}

const animateReturn = (offset: Animated.ValueXY, { speedX, speedY }: DragRelease) =>
  Animated.spring(offset, {
    toValue: { x: 0, y: 0 },
    velocity: { x: speedX, y: speedY },
    stiffness: 210,
    damping: 17,
    mass: 0.9,
    useNativeDriver: true,
  }).start();

type StackedCardProps = {
  offset: Animated.ValueXY;
  /** The offset of the card above. As that one leaves, this one comes forward. */
  offsetAbove: Animated.ValueXY;
  isTop: boolean;
  onRelease: (release: DragRelease) => void;
  children: ReactNode;
};

function StackedCard({ offset, offsetAbove, isTop, onRelease, children }: StackedCardProps) {
  const transform = useMemo(() => {
    const turn = offset.x.interpolate({
      inputRange: [-SCREEN_WIDTH, SCREEN_WIDTH],
      outputRange: ['-18deg', '18deg'],
    });
    const way = SCREEN_WIDTH / 2;
    const aside = offsetAbove.x.interpolate({
      inputRange: [-way, 0, way],
      outputRange: [1, 0, 1],
      extrapolate: 'clamp',
    });
    const up = offsetAbove.y.interpolate({
      inputRange: [-way, 0],
      outputRange: [1, 0],
      extrapolate: 'clamp',
    });
    const scale = Animated.add(aside, up).interpolate({
      inputRange: [0, 1],
      outputRange: [0.95, 1],
      extrapolate: 'clamp',
    });
    return [...offset.getTranslateTransform(), { rotate: turn }, { scale }];
  }, [offset, offsetAbove]);

  return (
    <Draggable
      offset={offset}
      isFixed={!isTop}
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
