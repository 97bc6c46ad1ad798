import type { ImageSourcePropType } from 'react-native';
import { downloadAsBase64 } from './fileDownload';

/** Returns a bundled PNG as a data URL, or "" if it can't be read. */
export async function readAssetAsDataUrl(asset: ImageSourcePropType): Promise<string> {
  const { uri = '' } = asset as { uri?: string };
  const content = await downloadAsBase64(uri);
  return content ? `data:image/png;base64,${content}` : '';
}
