import { useEffect, useMemo, useRef, type ReactNode } from 'react';
import { Animated, PanResponder, type StyleProp, type ViewStyle } from 'react-native';

/** Where a finger has let go, counted from where it took hold, and how fast it was: points and points a second. */
export type Release = { x: number; y: number; speedX: number; speedY: number };

export type DraggableProps = {
  /** Follows the finger. Its owner decides what moves with it. */
  offset: Animated.ValueXY;
  isFixed?: boolean;
  onRelease: (release: Release) => void;
  style?: Animated.WithAnimatedValue<StyleProp<ViewStyle>>;
  children?: ReactNode;
};

/** A view that can be dragged about. Caught while it is still moving, it goes on from where it is. */
export function Draggable({ offset, isFixed = false, onRelease, style, children }: DraggableProps) {
  const release = useRef(onRelease);
  useEffect(() => {
    release.current = onRelease;
  });
  const finger = useMemo(() => {
    const letGo = ({ dx: x, dy: y, vx, vy }: { dx: number; dy: number; vx: number; vy: number }) => {
      offset.flattenOffset();
      release.current({ x, y, speedX: 1000 * vx, speedY: 1000 * vy });
    };
    return PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onPanResponderGrant: () => {
        offset.stopAnimation();
        offset.extractOffset();
      },
      onPanResponderMove: (_event, { dx: x, dy: y }) => offset.setValue({ x, y }),
      onPanResponderRelease: (_event, drag) => letGo(drag),
      // A mouse that moves also selects text, which would end the drag.
      onPanResponderTerminationRequest: () => false,
      onPanResponderTerminate: () => letGo({ dx: 0, dy: 0, vx: 0, vy: 0 }),
    });
  }, [offset]);
  return (
    <Animated.View {...(!isFixed && finger.panHandlers)} style={[style, untouchedByTheBrowser]}>
      {children}
    </Animated.View>
  );
}

// A browser would scroll with the finger, and select with the mouse.
const untouchedByTheBrowser = { touchAction: 'none', userSelect: 'none' } as ViewStyle;
