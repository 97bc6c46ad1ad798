import { File } from 'expo-file-system';
import { openCamera, openPicker, type Options } from 'react-native-image-crop-picker';
import { logSdkError } from '@/utils/caughtErrors';
import { ignoreErrors } from '../sdkErrors';
import type { ImagePicker } from './imagePicker';

/** Android leaves the original photo beside the cropped one, in a folder of the app that no phone cleans up. */
const clearFolderOf = (path: string) =>
  ignoreErrors(() => {
    const cut = new File(path.startsWith('file:') ? path : `file://${path}`);
    cut.parentDirectory.list().forEach((file) => file.delete());
  });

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
      // The result includes the picture itself, as its file is deleted.
      includeBase64: true,
      compressImageQuality: 0.85,
      cropperToolbarTitle: title,
      cropperToolbarColor: color,
      cropperToolbarWidgetColor: '#FFFFFF',
      cropperStatusBarLight: false,
    };
    try {
      const { mime, data, path } = await (from === 'camera' ? openCamera(options) : openPicker(options));
      clearFolderOf(path);
      return data ? `data:${mime};base64,${data}` : null;
    } catch (error) {
      if ((error as { code?: string } | undefined)?.code !== 'E_PICKER_CANCELLED') logSdkError(error);
      return null;
    }
  },
};
