import { element } from './browser/sheet';

/** A square of a picture, in the picture's own pixels. */
export type CropArea = { x: number; y: number; side: number };
export type PictureSize = { width: number; height: number };

/** How large a picture is, or null when it cannot be read. */
export const pictureSize = (uri: string): Promise<PictureSize | null> =>
  readPicture(uri).then(
    ({ width, height }) => ({ width, height }),
    () => null,
  );

/** Cuts a square out of a picture. Answers it as a data address, or null when that fails. */
export async function cropImage(uri: string, area: CropArea, size: number): Promise<string | null> {
  try {
    const picture = await readPicture(uri);
    const canvas = element('canvas', { width: size, height: size });
    canvas.getContext('2d')?.drawImage(picture, area.x, area.y, area.side, area.side, 0, 0, size, size);
    return canvas.toDataURL('image/jpeg', 0.85);
  } catch {
    return null;
  }
}

const readPicture = async (uri: string) => createImageBitmap(await (await fetch(uri)).blob());
