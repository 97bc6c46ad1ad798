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
      // The file lies where the phone clears up, so the picture itself is taken.
      includeBase64: true,
      compressImageQuality: 0.85,
      cropperToolbarTitle: title,
      cropperToolbarColor: color,
      cropperToolbarWidgetColor: '#FFFFFF',
      cropperStatusBarLight: false,
    };
    try {
      const { mime, data } = await (from === 'camera' ? openCamera(options) : openPicker(options));
      return data ? `data:${mime};base64,${data}` : null;
    } catch {
      return null;
    }
  },
};
