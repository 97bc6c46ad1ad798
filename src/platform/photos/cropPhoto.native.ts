import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import { logSdkError } from '@/utils/caughtErrors';
import type * as BrowserVersion from './cropPhoto';

export const getPhotoSize: typeof BrowserVersion.getPhotoSize = async (uri) => {
  try {
    const { width, height } = await ImageManipulator.manipulate(uri).renderAsync();
    return { width, height };
  } catch (error) {
    logSdkError(error);
    return null;
  }
};

export const cropPhoto: typeof BrowserVersion.cropPhoto = async (uri, area, size) => {
  // The SDK rejects an area that extends beyond the edge, even by half a pixel.
  const [originX, originY, side] = [area.x, area.y, area.side].map(Math.floor);
  try {
    const image = await ImageManipulator.manipulate(uri)
      .crop({ originX, originY, width: side, height: side })
      .resize({ width: size, height: size })
      .renderAsync();
    const { base64 } = await image.saveAsync({ format: SaveFormat.JPEG, compress: 0.85, base64: true });
    return base64 ? `data:image/jpeg;base64,${base64}` : null;
  } catch (error) {
    logSdkError(error);
    return null;
  }
};
