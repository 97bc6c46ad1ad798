import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import type * as Browser from './cropImage';

export const cropImage: typeof Browser.cropImage = async (uri, { x, y, side }, size) => {
  try {
    const picture = await ImageManipulator.manipulate(uri)
      .crop({ originX: x, originY: y, width: side, height: side })
      .resize({ width: size, height: size })
      .renderAsync();
    return (await picture.saveAsync({ format: SaveFormat.JPEG, compress: 0.85 })).uri;
  } catch {
    return null;
  }
};
