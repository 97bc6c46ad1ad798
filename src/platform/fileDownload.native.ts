import { File, Paths } from 'expo-file-system';
import type * as Browser from './fileDownload';
import { withFallback, ignoreErrors } from './sdkErrors';

let count = 0;

export const downloadAsBase64: typeof Browser.downloadAsBase64 = (url) =>
  withFallback(async () => {
    count += 1;
    const file = new File(Paths.cache, `download-${Date.now()}-${count}`);
    try {
      await File.downloadFileAsync(url, file);
      return await file.base64();
    } finally {
      ignoreErrors(() => file.exists && file.delete());
    }
  }, null);
