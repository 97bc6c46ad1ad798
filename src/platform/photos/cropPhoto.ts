import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import type { CropArea, PhotoSize } from '@/utils/cropArea';
import { toJpegUrl, drawCroppedPhoto } from '../browser/photoCanvas';
import { createHtmlElement } from '../browser/sheet';

export const getPhotoSize = (uri: string): Promise<PhotoSize | null> =>
  readPhoto(uri).then(({ width, height }) => ({ width, height }), fallbackTo(null));

/** Crops a photo to a square, and scales it to `size` pixels. Returns it as a data URL, or null if that fails. */
export async function cropPhoto(uri: string, area: CropArea, size: number): Promise<string | null> {
  try {
    const canvas = createHtmlElement('canvas', { width: size, height: size });
    drawCroppedPhoto(canvas, await readPhoto(uri), area);
    return toJpegUrl(canvas);
  } catch (error) {
    logIfBug(error);
    return null;
  }
}

async function readPhoto(uri: string) {
  const response = await fetch(uri).catch((_notReached) => null);
  if (!response) throw new Error('The photo cannot be read');
  return createImageBitmap(await response.blob());
}
