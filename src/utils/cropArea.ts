/** A square area of a photo, in the photo's own pixels. */
export type CropArea = { x: number; y: number; side: number };
export type PhotoSize = { width: number; height: number };

const MAX_ZOOM = 4;

const clamp = (min: number, value: number, max: number) => Math.min(Math.max(value, min), max);

/** The largest square in the middle of the photo. */
export function getLargestSquare({ width, height }: PhotoSize): CropArea {
  const side = Math.min(width, height);
  return { x: (width - side) / 2, y: (height - side) / 2, side };
}

export type CropChange = {
  /** How far the photo was dragged, as a fraction of the frame's width. */
  dx?: number;
  dy?: number;
  /** 2 shows the photo twice as large. */
  zoom?: number;
};

/** The area after the user drags or zooms. It never extends beyond the photo. */
export function changeCropArea(
  area: CropArea,
  { dx = 0, dy = 0, zoom = 1 }: CropChange,
  photo: PhotoSize,
): CropArea {
  const { side: maxSide } = getLargestSquare(photo);
  const side = clamp(maxSide / MAX_ZOOM, area.side / zoom, maxSide);
  const growth = (side - area.side) / 2;
  return {
    x: clamp(0, area.x - growth - dx * side, photo.width - side),
    y: clamp(0, area.y - growth - dy * side, photo.height - side),
    side,
  };
}
