import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import { logSdkError } from '@/utils/caughtErrors';
import type * as Browser from './cropImage';

export const pictureSize: typeof Browser.pictureSize = async (uri) => {
  try {
    const { width, height } = await ImageManipulator.manipulate(uri).renderAsync();
    return { width, height };
  } catch (error) {
    logSdkError(error);
    return null;
  }
};

export const cropImage: typeof Browser.cropImage = async (uri, area, size) => {
  // The SDK refuses an area that is even half a pixel over the edge.
  const [originX, originY, side] = [area.x, area.y, area.side].map(Math.floor);
  try {
    const picture = await ImageManipulator.manipulate(uri)
      .crop({ originX, originY, width: side, height: side })
      .resize({ width: size, height: size })
      .renderAsync();
    const { base64 } = await picture.saveAsync({ format: SaveFormat.JPEG, compress: 0.85, base64: true });
    return base64 ? `data:image/jpeg;base64,${base64}` : null;
  } catch (error) {
    logSdkError(error);
    return null;
  }
};
