import { element } from './browser/sheet';

export type CropArea = { x: number; y: number; side: number };

/** Cuts a square out of a picture. Answers the new picture's address, or null when that fails. */
export async function cropImage(uri: string, area: CropArea, size: number): Promise<string | null> {
  try {
    const picture = await createImageBitmap(await (await fetch(uri)).blob());
    const canvas = element('canvas', { width: size, height: size });
    canvas.getContext('2d')?.drawImage(picture, area.x, area.y, area.side, area.side, 0, 0, size, size);
    return canvas.toDataURL('image/jpeg', 0.85);
  } catch {
    return null;
  }
}
