import { Asset } from 'expo-asset';
import { File } from 'expo-file-system';
import { logSdkError } from '@/utils/caughtErrors';
import type * as Browser from './assetAsDataUrl';

export const assetAsDataUrl: typeof Browser.assetAsDataUrl = async (picture) => {
  try {
    // Release builds for Android have their assets packed. This unpacks one.
    const { localUri } = await Asset.fromModule(picture as number).downloadAsync();
    return localUri ? `data:image/png;base64,${await new File(localUri).base64()}` : '';
  } catch (error) {
    logSdkError(error);
    return '';
  }
};
