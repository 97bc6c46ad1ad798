import { useEffect, useMemo, useRef } from 'react';
import { PanResponder, StyleSheet, View, type GestureResponderEvent, type ViewStyle } from 'react-native';
import { Image } from '@/platform/Image';
import { color, withOpacity } from '@/theme/colors';
import { layout } from '@/theme/layout';
import {
  moveCropArea,
  getLargestSquare,
  type CropArea,
  type CropMove,
  type PictureSize,
} from '@/utils/cropArea';

type SquareCropperProps = {
  uri: string;
  picture: PictureSize;
  area: CropArea;
  onChange: (area: CropArea) => void;
};

const FRAME_SIZE = layout.SCREEN_WIDTH;
const MAX_DOUBLE_TAP_GAP = 300;

/** A picture that the user can drag and pinch under a fixed frame. A double tap zooms in or back out. */
export function SquareCropper({ uri, picture, area, onChange }: SquareCropperProps) {
  const latest = useRef({ picture, area, onChange });
  useEffect(() => {
    latest.current = { picture, area, onChange };
  });
  const gestures = useMemo(() => {
    const move = (by: CropMove) => {
      const { picture, area, onChange } = latest.current;
      latest.current.area = moveCropArea(area, by, picture);
      onChange(latest.current.area);
    };
    return createGestureResponder(move, () => {
      const { picture, area } = latest.current;
      move({ zoom: area.side < getLargestSquare(picture).side ? 0 : 2 });
    });
  }, []);

  const { side } = getLargestSquare(picture);
  const scale = FRAME_SIZE / area.side;
  return (
    <View
      accessibilityLabel="Crop your photo"
      {...gestures.panHandlers}
      style={[styles.frame, noBrowserGestures]}
    >
      <Image
        source={{ uri }}
        contentFit="fill"
        style={[
          styles.picture,
          { width: (picture.width * FRAME_SIZE) / side, height: (picture.height * FRAME_SIZE) / side },
          {
            transform: [
              { translateX: -area.x * scale },
              { translateY: -area.y * scale },
              { scale: side / area.side },
            ],
          },
        ]}
      />
      <View style={styles.shade} />
      <View style={styles.square} />
    </View>
  );
}

type Fingers = { x: number; y: number; spread: number; count: number };

function getTouches({ nativeEvent }: GestureResponderEvent): Fingers {
  const { touches } = nativeEvent;
  const [one, two = one] = touches.length ? touches : [nativeEvent];
  return {
    x: (one.pageX + two.pageX) / 2,
    y: (one.pageY + two.pageY) / 2,
    spread: Math.hypot(one.pageX - two.pageX, one.pageY - two.pageY),
    count: Math.min(touches.length, 2),
  };
}

function createGestureResponder(move: (by: CropMove) => void, onDoubleTap: () => void) {
  let before: Fingers;
  let lastTap = 0;
  return PanResponder.create({
    onStartShouldSetPanResponder: () => true,
    onMoveShouldSetPanResponder: () => true,
    onPanResponderGrant(event) {
      before = getTouches(event);
    },
    onPanResponderMove(event) {
      const now = getTouches(event);
      // Don't let the picture jump when a finger is added or lifted.
      if (now.count === before.count)
        move({
          dx: (now.x - before.x) / FRAME_SIZE,
          dy: (now.y - before.y) / FRAME_SIZE,
          zoom: before.spread && now.spread ? now.spread / before.spread : 1,
        });
      before = now;
    },
    onPanResponderRelease({ timeStamp }, { dx, dy }) {
      if (Math.hypot(dx, dy) > 5) return;
      if (timeStamp - lastTap < MAX_DOUBLE_TAP_GAP) onDoubleTap();
      lastTap = timeStamp;
    },
    onPanResponderTerminationRequest: () => false,
  });
}

// Browsers would scroll or zoom the page instead.
const noBrowserGestures = { touchAction: 'none', userSelect: 'none' } as ViewStyle;

const styles = StyleSheet.create({
  frame: { width: FRAME_SIZE, height: FRAME_SIZE, overflow: 'hidden', backgroundColor: color.background },
  picture: { position: 'absolute', top: 0, left: 0, transformOrigin: 'top left' },
  // A ring so thick that it covers the corners, which the round photo doesn't show.
  shade: {
    position: 'absolute',
    top: -FRAME_SIZE / 4,
    left: -FRAME_SIZE / 4,
    width: FRAME_SIZE * 1.5,
    height: FRAME_SIZE * 1.5,
    borderWidth: FRAME_SIZE / 4,
    borderRadius: FRAME_SIZE * 0.75,
    borderColor: withOpacity(color.background, 0.7),
    pointerEvents: 'none',
  },
  square: { ...StyleSheet.absoluteFill, borderWidth: 1, borderColor: color.accent, pointerEvents: 'none' },
});
