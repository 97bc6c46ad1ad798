import { File } from 'expo-file-system';
import { openCamera, openPicker, type Options } from 'react-native-image-crop-picker';
import { logSdkError } from '@/utils/caughtErrors';
import { callSdk } from '../sdkErrors';
import type { PhotoPicker } from './photoPicker';

/** Android also saves the original photo in the folder of the cropped one, and never cleans up that folder. */
const deletePhotoFiles = (path: string) =>
  callSdk(() => {
    const croppedPhoto = new File(path.startsWith('file:') ? path : `file://${path}`);
    croppedPhoto.parentDirectory.list().forEach((file) => file.delete());
  });

export const photoPicker: PhotoPicker = {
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
      // The result has to include the image itself, because its file is deleted.
      includeBase64: true,
      compressImageQuality: 0.85,
      cropperToolbarTitle: title,
      cropperToolbarColor: color,
      cropperToolbarWidgetColor: '#FFFFFF',
      cropperStatusBarLight: false,
    };
    try {
      const { mime, data, path } = await (from === 'camera' ? openCamera(options) : openPicker(options));
      deletePhotoFiles(path);
      return data ? `data:${mime};base64,${data}` : null;
    } catch (error) {
      if ((error as { code?: string } | undefined)?.code !== 'E_PICKER_CANCELLED') logSdkError(error);
      return null;
    }
  },
};
