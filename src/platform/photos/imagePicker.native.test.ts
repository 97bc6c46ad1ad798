import { expect, test, vi } from 'vitest';

const folder = 'file:///data/app/files/Pictures';
const files = new Set([`${folder}/taken.jpg`, `${folder}/cut.jpg`]);

vi.mock('react-native-image-crop-picker', () => ({
  openCamera: async () => ({ mime: 'image/jpeg', data: 'abc', path: `${folder}/cut.jpg` }),
}));
vi.mock('expo-file-system', () => ({
  File: class {
    constructor(readonly uri: string) {}
    get parentDirectory() {
      const inFolder = [...files].filter((uri) => uri.startsWith(this.uri.replace(/[^/]+$/, '')));
      return { list: () => inFolder.map((uri) => ({ delete: () => files.delete(uri) })) };
    }
  },
}));

test('a photo from the camera leaves no file behind', async () => {
  const { imagePicker } = await import('./imagePicker.native');
  const photo = await imagePicker.pick({ from: 'camera', size: 300, title: 'Edit Photo', color: '#000' });
  expect(photo).toBe('data:image/jpeg;base64,abc');
  expect([...files]).toEqual([]);
});
