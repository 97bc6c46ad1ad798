import type { ImageSourcePropType } from 'react-native';
import { downloadAsBase64 } from './fileDownload';

/** A PNG picture of the app as a data address, for the share sheet; "" when it cannot be read. */
export async function assetAsDataUrl(picture: ImageSourcePropType): Promise<string> {
  const { uri = '' } = picture as { uri?: string };
  const content = await downloadAsBase64(uri);
  return content ? `data:image/png;base64,${content}` : '';
}
