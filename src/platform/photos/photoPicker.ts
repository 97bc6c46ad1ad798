import { showCropSheet } from '../browser/cropSheet';
import { createHtmlElement } from '../browser/sheet';
import { requestCameraPermission } from '../permissions';

export type PhotoRequest = {
  from: 'library' | 'camera';
  /** The side length of the returned square photo, in pixels. */
  size: number;
  title: string;
  /** The colour of the toolbar above the photo. */
  color: string;
};

export type PhotoPicker = {
  /** Resolves with a data URL, or null if the user cancels or denies camera access, or the photo can't be read. */
  pick(request: PhotoRequest): Promise<string | null>;
};

export const photoPicker: PhotoPicker = {
  pick: async ({ from, size, title }) => {
    if (from === 'camera' && (await requestCameraPermission()) === 'denied') return null;
    const file = await chooseFile(from);
    return file ? showCropSheet(file, size, title) : null;
  },
};

const chooseFile = (from: PhotoRequest['from']) =>
  new Promise<File | undefined>((resolve) => {
    const input = createHtmlElement('input', {
      type: 'file',
      accept: 'image/*',
      onchange: () => resolve(input.files?.[0]),
      oncancel: () => resolve(undefined),
    });
    if (from === 'camera') input.setAttribute('capture', 'user');
    input.click();
  });
