import { Asset } from 'expo-asset';
import { File } from 'expo-file-system';
import { logSdkError } from '@/utils/caughtErrors';
import type * as BrowserVersion from './assetAsDataUrl';

export const readAssetAsDataUrl: typeof BrowserVersion.readAssetAsDataUrl = async (asset) => {
  try {
    // In release builds for Android, the asset has to be extracted from the app first.
    const { localUri } = await Asset.fromModule(asset as number).downloadAsync();
    return localUri ? `data:image/png;base64,${await new File(localUri).base64()}` : '';
  } catch (error) {
    logSdkError(error);
    return '';
  }
};
