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
  /** In seconds, like `buffered` and `duration`. */
  position: number;
  buffered: number;
  duration: number;
  isDragged: boolean;
  /** Called with the finger's position from 0 to 1, like `onRelease`. */
  onDrag: (fraction: number) => void;
  onRelease: (fraction: number) => void;
  /** Called when a keyboard or screen reader moves the bar. */
  onStep: (seconds: number) => void;
};

const TRACK_HEIGHT = 32;
const THUMB = moderateScale(16);
/** Seconds. The bar animates small steps between progress reports, and jumps over larger ones. */
const MAX_ANIMATED_STEP = 1.5;
/** Seconds. The spoken time changes only this often, or screen readers would talk all the time. */
const SPOKEN_TIME_STEP = 10;
const ARROWS: Record<string, number> = { ArrowLeft: -1, ArrowDown: -1, ArrowRight: 1, ArrowUp: 1 };

export const SeekBar = memo(function SeekBar(bar: SeekBarProps) {
  const { position, buffered, duration, isDragged, onDrag, onRelease, onStep } = bar;
  const [width, setWidth] = useState(0);
  const [played] = useState(() => new Animated.Value(0));
  const shown = useRef(0);
  const leftEdge = useRef(0);

  useEffect(() => {
    const step = position - shown.current;
    shown.current = position;
    const toValue = duration ? position / duration : 0;
    if (isDragged || step <= 0 || step > MAX_ANIMATED_STEP) played.setValue(toValue);
    else
      Animated.timing(played, {
        toValue,
        duration: 300,
        easing: Easing.linear,
        useNativeDriver: true,
      }).start();
  }, [position, duration, isDragged, played]);

  const fractionAt = ({ nativeEvent }: GestureResponderEvent) =>
    width ? Math.min(Math.max((nativeEvent.pageX - leftEdge.current) / width, 0), 1) : 0;
  const along = (room: number, start = 0) => ({
    transform: [
      {
        translateX: played.interpolate({ inputRange: [0, 1], outputRange: [start, start + room] }),
      },
    ],
  });

  // Twenty steps cover a film. For smaller steps, there are the skip buttons.
  const step = (direction: number) => onStep(direction * Math.max(SPOKEN_TIME_STEP, duration / 20));
  const keys = {
    onKeyDown: (event: KeyboardEvent) => {
      if (!ARROWS[event.key]) return;
      event.preventDefault();
      step(ARROWS[event.key]);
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
      aria-valuetext={`${formatTime(position - (position % SPOKEN_TIME_STEP), duration)} of ${formatTime(duration, duration)}`}
      accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
      onAccessibilityAction={({ nativeEvent }) => step(nativeEvent.actionName === 'increment' ? 1 : -1)}
      {...keys}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      onStartShouldSetResponder={() => true}
      onMoveShouldSetResponder={() => true}
      onResponderTerminationRequest={() => false}
      onResponderGrant={(touch) => {
        leftEdge.current = touch.nativeEvent.pageX - touch.nativeEvent.locationX;
        onDrag(fractionAt(touch));
      }}
      onResponderMove={(touch) => onDrag(fractionAt(touch))}
      onResponderRelease={(touch) => onRelease(fractionAt(touch))}
      onResponderTerminate={(touch) => onRelease(fractionAt(touch))}
      style={[styles.bar, noScrolling]}
    >
      <View style={styles.track}>
        <View style={[styles.buffered, { width: `${duration ? (buffered / duration) * 100 : 0}%` }]} />
        <Animated.View style={[styles.played, along(width, -width)]} />
      </View>
      <Animated.View style={[styles.thumbPlace, along(width - THUMB)]}>
        <View style={[styles.thumb, isDragged && styles.heldThumb]} />
        {isDragged && (
          <View style={styles.bubble}>
            <AppText text={formatTime(position, duration)} fontStyle="semiBold" style={styles.time} />
          </View>
        )}
      </Animated.View>
    </View>
  );
});

// Keeps browsers from handling the drag themselves.
const noScrolling = { touchAction: 'none', cursor: 'pointer' } as ViewStyle;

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
  thumbPlace: {
    position: 'absolute',
    left: 0,
    alignItems: 'center',
    justifyContent: 'center',
    width: THUMB,
    height: THUMB,
    pointerEvents: 'none',
  },
  thumb: { width: THUMB, height: THUMB, borderRadius: THUMB / 2, backgroundColor: color.white },
  heldThumb: { transform: [{ scale: 1.25 }] },
  bubble: {
    position: 'absolute',
    bottom: THUMB + moderateScale(12),
    paddingHorizontal: moderateScale(10),
    paddingVertical: moderateScale(5),
    borderRadius: moderateScale(6),
    backgroundColor: withOpacity(color.background, 0.92),
  },
  time: { color: color.white, fontSize: moderateScale(14), fontVariant: ['tabular-nums'] },
});
