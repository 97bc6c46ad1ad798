import type { ImageSourcePropType } from 'react-native';
import { downloadAsBase64 } from './fileDownload';

/** Returns a bundled PNG as a data URL for the share sheet, or "" if it can't be read. */
export async function assetAsDataUrl(picture: ImageSourcePropType): Promise<string> {
  const { uri = '' } = picture as { uri?: string };
  const content = await downloadAsBase64(uri);
  return content ? `data:image/png;base64,${content}` : '';
}
