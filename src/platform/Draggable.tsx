import { useEffect, useMemo, useRef, type ReactNode } from 'react';
import { Animated, PanResponder, type StyleProp, type ViewStyle } from 'react-native';
import { fingerSpeed, type FingerPosition } from './fingerSpeed';

/** Where the finger let go, relative to the start of the drag, and its speed, in points and points per second. */
export type Release = { x: number; y: number; speedX: number; speedY: number };

export type DraggableProps = {
  /** Follows the finger. The caller decides what moves with it. */
  offset: Animated.ValueXY;
  isFixed?: boolean;
  onRelease: (release: Release) => void;
  style?: Animated.WithAnimatedValue<StyleProp<ViewStyle>>;
  children?: ReactNode;
};

/** A draggable view. If caught while still moving, it continues from where it is. */
export function Draggable({ offset, isFixed = false, onRelease, style, children }: DraggableProps) {
  const release = useRef(onRelease);
  useEffect(() => {
    release.current = onRelease;
  });
  const finger = useMemo(() => {
    let steps: FingerPosition[] = [];
    const step = (x: number, y: number) => steps.push({ x, y, at: Date.now() });
    const letGo = (how: Release) => {
      offset.flattenOffset();
      release.current(how);
    };
    return PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onPanResponderGrant: () => {
        steps = [];
        step(0, 0);
        offset.stopAnimation();
        offset.extractOffset();
      },
      onPanResponderMove: (_event, { dx: x, dy: y }) => {
        step(x, y);
        offset.setValue({ x, y });
      },
      onPanResponderRelease: (_event, { dx: x, dy: y }) => letGo({ x, y, ...fingerSpeed(steps, Date.now()) }),
      // Moving a mouse also selects text, which would end the drag.
      onPanResponderTerminationRequest: () => false,
      onPanResponderTerminate: () => letGo({ x: 0, y: 0, speedX: 0, speedY: 0 }),
    });
  }, [offset]);
  return (
    <Animated.View {...(!isFixed && finger.panHandlers)} style={[style, noBrowserGestures]}>
      {children}
    </Animated.View>
  );
}

// Keeps browsers from scrolling with the finger and selecting text with the mouse.
const noBrowserGestures = { touchAction: 'none', userSelect: 'none' } as ViewStyle;
