import { File, Paths } from 'expo-file-system';
import type * as Browser from './fileDownload';

let count = 0;

export const downloadAsBase64: typeof Browser.downloadAsBase64 = async (url) => {
  count += 1;
  const file = new File(Paths.cache, `download-${Date.now()}-${count}`);
  try {
    await File.downloadFileAsync(url, file);
    return await file.base64();
  } catch {
    return null;
  } finally {
    if (file.exists) file.delete();
  }
};
