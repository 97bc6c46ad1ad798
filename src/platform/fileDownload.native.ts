import { File, Paths } from 'expo-file-system';
import type * as Browser from './fileDownload';
import { orElse, quietly } from './quietly';

let count = 0;

export const downloadAsBase64: typeof Browser.downloadAsBase64 = (url) =>
  orElse(async () => {
    count += 1;
    const file = new File(Paths.cache, `download-${Date.now()}-${count}`);
    try {
      await File.downloadFileAsync(url, file);
      return await file.base64();
    } finally {
      quietly(() => file.exists && file.delete());
    }
  }, null);
