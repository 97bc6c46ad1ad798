/** A square of a picture, in the picture's own pixels. */
export type CropArea = { x: number; y: number; side: number };
export type PictureSize = { width: number; height: number };

const MAX_ZOOM = 4;

const clamp = (min: number, value: number, max: number) => Math.min(Math.max(value, min), max);

/** The largest square in the middle of the picture. */
export function getLargestSquare({ width, height }: PictureSize): CropArea {
  const side = Math.min(width, height);
  return { x: (width - side) / 2, y: (height - side) / 2, side };
}

export type CropMove = {
  /** How far the fingers have moved, as a fraction of the frame's width. */
  dx?: number;
  dy?: number;
  /** 2 shows the picture twice as large. */
  zoom?: number;
};

/** The area after a drag or a pinch. It never leaves the picture. */
export function moveCropArea(
  area: CropArea,
  { dx = 0, dy = 0, zoom = 1 }: CropMove,
  picture: PictureSize,
): CropArea {
  const { side: maxSide } = getLargestSquare(picture);
  const side = clamp(maxSide / MAX_ZOOM, area.side / zoom, maxSide);
  const growth = (side - area.side) / 2;
  return {
    x: clamp(0, area.x - growth - dx * side, picture.width - side),
    y: clamp(0, area.y - growth - dy * side, picture.height - side),
    side,
  };
}
