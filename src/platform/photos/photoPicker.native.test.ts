import { expect, test, vi } from 'vitest';

const folder = 'file:///data/app/files/Pictures';
const files = new Set([`${folder}/taken.jpg`, `${folder}/cropped.jpg`]);

vi.mock('react-native-image-crop-picker', () => ({
  openCamera: async () => ({ mime: 'image/jpeg', data: 'abc', path: `${folder}/cropped.jpg` }),
}));
vi.mock('expo-file-system', () => ({
  File: class {
    constructor(readonly uri: string) {}
    get parentDirectory() {
      const filesInFolder = [...files].filter((uri) => uri.startsWith(this.uri.replace(/[^/]+$/, '')));
      return { list: () => filesInFolder.map((uri) => ({ delete: () => files.delete(uri) })) };
    }
  },
}));

test('deletes the files that the camera leaves behind', async () => {
  const { photoPicker } = await import('./photoPicker.native');
  const photo = await photoPicker.pick({ from: 'camera', size: 300, title: 'Edit Photo', color: '#000' });
  expect(photo).toBe('data:image/jpeg;base64,abc');
  expect([...files]).toEqual([]);
});
