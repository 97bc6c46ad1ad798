import { useEffect, useMemo, useRef, type ReactNode } from 'react';
import { Animated, PanResponder, type StyleProp, type ViewStyle } from 'react-native';
import { getDragVelocity, type DragPosition } from './dragVelocity';

/**
 * How far the user has dragged the view, in points, and its final velocity, in points per second. All values are 0 if
 * the drag was interrupted.
 */
export type DragRelease = { x: number; y: number; velocityX: number; velocityY: number };

export type DraggableProps = {
  /** Changes as the finger moves. The caller decides what moves with it. */
  offset: Animated.ValueXY;
  isDisabled?: boolean;
  onRelease: (release: DragRelease) => void;
  style?: Animated.WithAnimatedValue<StyleProp<ViewStyle>>;
  children?: ReactNode;
};

/** A draggable view. If the user catches it during an animation, the drag starts from its current position. */
export function Draggable({ offset, isDisabled = false, onRelease, style, children }: DraggableProps) {
  const onReleaseRef = useRef(onRelease);
  useEffect(() => {
    onReleaseRef.current = onRelease;
  });
  const panResponder = useMemo(() => {
    let positions: DragPosition[] = [];
    const addPosition = (x: number, y: number) => positions.push({ x, y, at: Date.now() });
    const endDrag = (release: DragRelease) => {
      offset.flattenOffset();
      onReleaseRef.current(release);
    };
    return PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onPanResponderGrant: () => {
        positions = [];
        addPosition(0, 0);
        offset.stopAnimation();
        offset.extractOffset();
      },
      onPanResponderMove: (_event, { dx: x, dy: y }) => {
        addPosition(x, y);
        offset.setValue({ x, y });
      },
      onPanResponderRelease: (_event, { dx: x, dy: y }) =>
        endDrag({ x, y, ...getDragVelocity(positions, Date.now()) }),
      // Moving a mouse also selects text, which would end the drag.
      onPanResponderTerminationRequest: () => false,
      onPanResponderTerminate: () => endDrag({ x: 0, y: 0, velocityX: 0, velocityY: 0 }),
    });
  }, [offset]);
  return (
    <Animated.View {...(!isDisabled && panResponder.panHandlers)} style={[style, noBrowserGestures]}>
      {children}
    </Animated.View>
  );
}

// Prevents browsers from scrolling during a touch, and from selecting text during a mouse drag.
const noBrowserGestures = { touchAction: 'none', userSelect: 'none' } as ViewStyle;
