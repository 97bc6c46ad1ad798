import { useEffect, useMemo, useRef } from 'react';
import { PanResponder, StyleSheet, View, type GestureResponderEvent, type ViewStyle } from 'react-native';
import { Image } from '@/platform/Image';
import { color, withOpacity } from '@/theme/colors';
import { layout } from '@/theme/layout';
import {
  changeCropArea,
  getLargestSquare,
  type CropArea,
  type CropChange,
  type PhotoSize,
} from '@/utils/cropArea';

type SquareCropperProps = {
  uri: string;
  photoSize: PhotoSize;
  area: CropArea;
  onChange: (area: CropArea) => void;
};

const FRAME_SIZE = layout.SCREEN_WIDTH;
/** In milliseconds. */
const MAX_DOUBLE_TAP_INTERVAL = 300;
/** Fingers move a little during a tap. */
const MAX_TAP_MOVEMENT = 5;

/** Lets the user drag and pinch a photo under a square frame. A double tap zooms in, or back out. */
export function SquareCropper({ uri, photoSize, area, onChange }: SquareCropperProps) {
  const latestProps = useRef({ photoSize, area, onChange });
  useEffect(() => {
    latestProps.current = { photoSize, area, onChange };
  });
  const gestures = useMemo(() => {
    const changeArea = (change: CropChange) => {
      const { photoSize, area, onChange } = latestProps.current;
      // Update the area right away, because fingers may move again before the next render.
      latestProps.current.area = changeCropArea(area, change, photoSize);
      onChange(latestProps.current.area);
    };
    return createGestureResponder(changeArea, () => {
      const { photoSize, area } = latestProps.current;
      // 0 zooms out completely.
      changeArea({ zoom: area.side < getLargestSquare(photoSize).side ? 0 : 2 });
    });
  }, []);

  const maxSide = getLargestSquare(photoSize).side;
  const pointsPerPixel = FRAME_SIZE / area.side;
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
          styles.photo,
          {
            width: (photoSize.width * FRAME_SIZE) / maxSide,
            height: (photoSize.height * FRAME_SIZE) / maxSide,
          },
          {
            transform: [
              { translateX: -area.x * pointsPerPixel },
              { translateY: -area.y * pointsPerPixel },
              { scale: maxSide / area.side },
            ],
          },
        ]}
      />
      <View style={styles.shade} />
      <View style={styles.outline} />
    </View>
  );
}

type Fingers = { x: number; y: number; spread: number; count: number };

function getFingers({ nativeEvent }: GestureResponderEvent): Fingers {
  const { touches } = nativeEvent;
  const [first, second = first] = touches.length ? touches : [nativeEvent];
  return {
    x: (first.pageX + second.pageX) / 2,
    y: (first.pageY + second.pageY) / 2,
    spread: Math.hypot(first.pageX - second.pageX, first.pageY - second.pageY),
    count: Math.min(touches.length, 2),
  };
}

function createGestureResponder(changeArea: (change: CropChange) => void, onDoubleTap: () => void) {
  let previousFingers: Fingers;
  let lastTapTime = 0;
  return PanResponder.create({
    onStartShouldSetPanResponder: () => true,
    onMoveShouldSetPanResponder: () => true,
    onPanResponderGrant(event) {
      previousFingers = getFingers(event);
    },
    onPanResponderMove(event) {
      const fingers = getFingers(event);
      // Don't let the photo jump when a finger is added or lifted.
      if (fingers.count === previousFingers.count)
        changeArea({
          dx: (fingers.x - previousFingers.x) / FRAME_SIZE,
          dy: (fingers.y - previousFingers.y) / FRAME_SIZE,
          zoom: previousFingers.spread && fingers.spread ? fingers.spread / previousFingers.spread : 1,
        });
      previousFingers = fingers;
    },
    onPanResponderRelease({ timeStamp }, { dx, dy }) {
      if (Math.hypot(dx, dy) > MAX_TAP_MOVEMENT) return;
      if (timeStamp - lastTapTime < MAX_DOUBLE_TAP_INTERVAL) onDoubleTap();
      lastTapTime = timeStamp;
    },
    onPanResponderTerminationRequest: () => false,
  });
}

// Keeps browsers from scrolling or zooming the page instead.
const noBrowserGestures = { touchAction: 'none', userSelect: 'none' } as ViewStyle;

const styles = StyleSheet.create({
  frame: { width: FRAME_SIZE, height: FRAME_SIZE, overflow: 'hidden', backgroundColor: color.background },
  photo: { position: 'absolute', top: 0, left: 0, transformOrigin: 'top left' },
  // A thick ring that darkens the corners, because profile photos are shown as circles.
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
  outline: { ...StyleSheet.absoluteFill, borderWidth: 1, borderColor: color.accent, pointerEvents: 'none' },
});
