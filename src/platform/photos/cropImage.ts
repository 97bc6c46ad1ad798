import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import type { CropArea, PictureSize } from '@/utils/cropArea';
import { toJpegUrl, drawArea } from '../browser/photoCanvas';
import { element } from '../browser/sheet';

/** Returns the size of a picture, or null if it can't be read. */
export const pictureSize = (uri: string): Promise<PictureSize | null> =>
  readPicture(uri).then(({ width, height }) => ({ width, height }), fallbackTo(null));

/** Crops a picture to a square. Returns it as a data URL, or null if that fails. */
export async function cropImage(uri: string, area: CropArea, size: number): Promise<string | null> {
  try {
    const canvas = element('canvas', { width: size, height: size });
    drawArea(canvas, await readPicture(uri), area);
    return toJpegUrl(canvas);
  } catch (error) {
    logIfBug(error);
    return null;
  }
}

async function readPicture(uri: string) {
  const answer = await fetch(uri).catch((_notReached) => null);
  if (!answer) throw new Error('The picture cannot be reached');
  return createImageBitmap(await answer.blob());
}
