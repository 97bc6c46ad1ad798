import { memo, useEffect, useRef, useState } from 'react';
import {
  Animated,
  Easing,
  StyleSheet,
  View,
  type GestureResponderEvent,
  type ViewProps,
  type ViewStyle,
} from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { color, withOpacity } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { formatTime } from './formatTime';

type SeekBarProps = {
  /** In seconds, like `bufferedPosition` and `duration`. */
  position: number;
  bufferedPosition: number;
  duration: number;
  isDragging: boolean;
  /** Called with the finger's position from 0 to 1, like `onRelease`. */
  onDrag: (fraction: number) => void;
  onRelease: (fraction: number) => void;
  /** Called when the user moves the bar by keyboard or screen reader. Negative seconds move it back. */
  onStep: (seconds: number) => void;
};

/** The height of the touch area. The visible track is thinner. */
const TRACK_HEIGHT = 32;
const THUMB_SIZE = moderateScale(16);
/** In seconds. The bar moves smoothly between progress reports, but jumps if the position changes by more than this. */
const MAX_ANIMATED_CHANGE = 1.5;
/**
 * In seconds. The smallest step by keyboard or screen reader. The announced time only changes in steps of this size,
 * because screen readers announce every change.
 */
const MIN_STEP = 10;
const ARROW_DIRECTIONS: Record<string, number> = { ArrowLeft: -1, ArrowDown: -1, ArrowRight: 1, ArrowUp: 1 };

export const SeekBar = memo(function SeekBar(props: SeekBarProps) {
  const { position, bufferedPosition, duration, isDragging, onDrag, onRelease, onStep } = props;
  const [width, setWidth] = useState(0);
  const [playedFraction] = useState(() => new Animated.Value(0));
  const previousPosition = useRef(0);
  const leftEdge = useRef(0);

  useEffect(() => {
    const change = position - previousPosition.current;
    previousPosition.current = position;
    const toValue = duration ? position / duration : 0;
    if (isDragging || change <= 0 || change > MAX_ANIMATED_CHANGE) playedFraction.setValue(toValue);
    else
      Animated.timing(playedFraction, {
        toValue,
        duration: 300,
        easing: Easing.linear,
        useNativeDriver: true,
      }).start();
  }, [position, duration, isDragging, playedFraction]);

  const getFraction = ({ nativeEvent }: GestureResponderEvent) =>
    width ? Math.min(Math.max((nativeEvent.pageX - leftEdge.current) / width, 0), 1) : 0;
  /** Returns a style that slides a view from `start` to `end` while the video plays. */
  const getSlideStyle = (start: number, end: number) => ({
    transform: [
      { translateX: playedFraction.interpolate({ inputRange: [0, 1], outputRange: [start, end] }) },
    ],
  });

  // Twenty steps get the user through a whole film. For smaller steps, there are the skip buttons.
  const stepInDirection = (direction: number) => onStep(direction * Math.max(MIN_STEP, duration / 20));
  // For browsers. React Native's types don't include `onKeyDown`.
  const keyHandlers = {
    onKeyDown: (event: KeyboardEvent) => {
      if (!ARROW_DIRECTIONS[event.key]) return;
      event.preventDefault();
      stepInDirection(ARROW_DIRECTIONS[event.key]);
    },
  } as ViewProps;

  return (
    <View
      accessible
      tabIndex={0}
      accessibilityRole="adjustable"
      accessibilityLabel="Position"
      aria-valuemin={0}
      aria-valuemax={Math.round(duration)}
      aria-valuenow={Math.round(position)}
      aria-valuetext={`${formatTime(position - (position % MIN_STEP), duration)} of ${formatTime(duration)}`}
      accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
      onAccessibilityAction={({ nativeEvent }) =>
        stepInDirection(nativeEvent.actionName === 'increment' ? 1 : -1)
      }
      {...keyHandlers}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      onStartShouldSetResponder={() => true}
      onMoveShouldSetResponder={() => true}
      onResponderTerminationRequest={() => false}
      onResponderGrant={(event) => {
        leftEdge.current = event.nativeEvent.pageX - event.nativeEvent.locationX;
        onDrag(getFraction(event));
      }}
      onResponderMove={(event) => onDrag(getFraction(event))}
      onResponderRelease={(event) => onRelease(getFraction(event))}
      onResponderTerminate={(event) => onRelease(getFraction(event))}
      style={[styles.bar, dragStyle]}
    >
      <View style={styles.track}>
        <View
          style={[styles.buffered, { width: `${duration ? (bufferedPosition / duration) * 100 : 0}%` }]}
        />
        <Animated.View style={[styles.played, getSlideStyle(-width, 0)]} />
      </View>
      <Animated.View style={[styles.thumbBox, getSlideStyle(0, width - THUMB_SIZE)]}>
        <View style={[styles.thumb, isDragging && styles.draggedThumb]} />
        {isDragging && (
          <View style={styles.bubble}>
            <AppText text={formatTime(position, duration)} fontStyle="semiBold" style={styles.time} />
          </View>
        )}
      </Animated.View>
    </View>
  );
});

// Without `touchAction`, browsers would scroll the page instead of moving the bar.
const dragStyle = { touchAction: 'none', cursor: 'pointer' } as ViewStyle;

const styles = StyleSheet.create({
  bar: { flex: 1, justifyContent: 'center', height: TRACK_HEIGHT },
  track: {
    height: 4,
    borderRadius: 2,
    overflow: 'hidden',
    backgroundColor: withOpacity(color.white, 0.3),
    pointerEvents: 'none',
  },
  buffered: { position: 'absolute', height: '100%', backgroundColor: withOpacity(color.white, 0.35) },
  played: { width: '100%', height: '100%', backgroundColor: color.played },
  thumbBox: {
    position: 'absolute',
    left: 0,
    alignItems: 'center',
    justifyContent: 'center',
    width: THUMB_SIZE,
    height: THUMB_SIZE,
    pointerEvents: 'none',
  },
  thumb: {
    width: THUMB_SIZE,
    height: THUMB_SIZE,
    borderRadius: THUMB_SIZE / 2,
    backgroundColor: color.white,
  },
  draggedThumb: { transform: [{ scale: 1.25 }] },
  bubble: {
    position: 'absolute',
    bottom: THUMB_SIZE + moderateScale(12),
    paddingHorizontal: moderateScale(10),
    paddingVertical: moderateScale(5),
    borderRadius: moderateScale(6),
    backgroundColor: withOpacity(color.background, 0.92),
  },
  time: { color: color.white, fontSize: moderateScale(14), fontVariant: ['tabular-nums'] },
});
