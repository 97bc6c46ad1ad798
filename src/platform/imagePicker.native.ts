import { openCamera, openPicker, type Options } from 'react-native-image-crop-picker';
import type { ImagePicker } from './imagePicker';

export const imagePicker: ImagePicker = {
  pick: async ({ from, size, title, color }) => {
    const options: Options = {
      mediaType: 'photo',
      cropping: true,
      width: size,
      height: size,
      cropperCircleOverlay: true,
      freeStyleCropEnabled: true,
      showCropFrame: false,
      showCropGuidelines: false,
      hideBottomControls: true,
      includeExif: true,
      cropperToolbarTitle: title,
      cropperToolbarColor: color,
    };
    try {
      return (await (from === 'camera' ? openCamera(options) : openPicker(options))).path;
    } catch {
      return null;
    }
  },
};
