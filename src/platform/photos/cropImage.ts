import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import type { CropArea, PictureSize } from '@/utils/cropArea';
import { toJpegUrl, drawCroppedImage } from '../browser/photoCanvas';
import { createHtmlElement } from '../browser/sheet';

/** Returns the size of an image, or null if it can't be read. */
export const getImageSize = (uri: string): Promise<PictureSize | null> =>
  readImage(uri).then(({ width, height }) => ({ width, height }), fallbackTo(null));

/** Crops an image to a square. Returns it as a data URL, or null if that fails. */
export async function cropImage(uri: string, area: CropArea, size: number): Promise<string | null> {
  try {
    const canvas = createHtmlElement('canvas', { width: size, height: size });
    drawCroppedImage(canvas, await readImage(uri), area);
    return toJpegUrl(canvas);
  } catch (error) {
    logIfBug(error);
    return null;
  }
}

async function readImage(uri: string) {
  const response = await fetch(uri).catch((_notReached) => null);
  if (!response) throw new Error('The picture cannot be reached');
  return createImageBitmap(await response.blob());
}
