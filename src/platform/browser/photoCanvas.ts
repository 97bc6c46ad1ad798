import type { CropArea } from '@/utils/cropArea';

/** Scales the cropped area to fill the canvas. Transparent parts become white. */
export function drawCroppedPhoto(
  canvas: HTMLCanvasElement,
  photo: ImageBitmap,
  { x, y, side }: CropArea,
): void {
  const context = canvas.getContext('2d');
  if (!context) return;
  context.fillStyle = '#fff';
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.drawImage(photo, x, y, side, side, 0, 0, canvas.width, canvas.height);
}

export const toJpegUrl = (canvas: HTMLCanvasElement): string => canvas.toDataURL('image/jpeg', 0.85);
