import { showCropSheet } from '../browser/cropSheet';
import { createHtmlElement } from '../browser/sheet';
import { requestCamera } from '../permissions';

export type PhotoRequest = {
  from: 'library' | 'camera';
  /** The side length of the returned square image, in pixels. */
  size: number;
  title: string;
  color: string;
};

export type ImagePicker = {
  /** Resolves with the cropped image as a data URL, or null if the user cancels. */
  pick(request: PhotoRequest): Promise<string | null>;
};

export const imagePicker: ImagePicker = {
  pick: async ({ from, size, title }) => {
    if (from === 'camera' && (await requestCamera()) === 'denied') return null;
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
