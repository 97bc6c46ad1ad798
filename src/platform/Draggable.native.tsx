import { useMemo } from 'react';
import { Animated } from 'react-native';
import {
  PanGestureHandler,
  State,
  type PanGestureHandlerStateChangeEvent,
} from 'react-native-gesture-handler';
import type { DraggableProps } from './Draggable';

/** Uses the native driver, so that the view follows the finger even while JavaScript is busy. */
export function Draggable({ offset, isDisabled = false, onRelease, style, children }: DraggableProps) {
  const followFinger = useMemo(
    () =>
      Animated.event([{ nativeEvent: { translationX: offset.x, translationY: offset.y } }], {
        useNativeDriver: true,
      }),
    [offset],
  );
  const handleStateChange = ({ nativeEvent }: PanGestureHandlerStateChangeEvent) => {
    if (nativeEvent.state === State.BEGAN) {
      offset.stopAnimation();
      offset.extractOffset();
    }
    const hasEnded = [State.END, State.CANCELLED, State.FAILED].some((state) => state === nativeEvent.state);
    if (!hasEnded) return;
    offset.flattenOffset();
    const { state, translationX, translationY, velocityX, velocityY } = nativeEvent;
    onRelease(
      state === State.END
        ? { x: translationX, y: translationY, velocityX, velocityY }
        : { x: 0, y: 0, velocityX: 0, velocityY: 0 },
    );
  };
  return (
    <PanGestureHandler
      enabled={!isDisabled}
      onGestureEvent={followFinger}
      onHandlerStateChange={handleStateChange}
    >
      <Animated.View style={style}>{children}</Animated.View>
    </PanGestureHandler>
  );
}
