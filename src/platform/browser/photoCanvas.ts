import type { CropArea } from '@/utils/cropArea';

/** Fills the canvas with a square of the picture, and with white where the picture is transparent. */
export function drawArea(canvas: HTMLCanvasElement, picture: ImageBitmap, { x, y, side }: CropArea): void {
  const paper = canvas.getContext('2d');
  if (!paper) return;
  paper.fillStyle = '#fff';
  paper.fillRect(0, 0, canvas.width, canvas.height);
  paper.drawImage(picture, x, y, side, side, 0, 0, canvas.width, canvas.height);
}

export const toJpegUrl = (canvas: HTMLCanvasElement): string => canvas.toDataURL('image/jpeg', 0.85);
