import { File, Paths } from 'expo-file-system';
import type * as BrowserVersion from './fileDownload';
import { withFallback, callSdk } from './sdkErrors';

let downloadCount = 0;

export const downloadAsBase64: typeof BrowserVersion.downloadAsBase64 = (url) =>
  withFallback(async () => {
    downloadCount += 1;
    const file = new File(Paths.cache, `download-${Date.now()}-${downloadCount}`);
    try {
      await File.downloadFileAsync(url, file);
      return await file.base64();
    } finally {
      callSdk(() => file.exists && file.delete());
    }
  }, null);
