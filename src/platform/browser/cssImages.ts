import type { ImageContentFit } from 'expo-image';
import type { ImageProps } from '../Image';

export function getImageUrl(source: ImageProps['source']): string | undefined {
  // Metro turns a bundled image into an object that contains its URL, and Vitest turns it into the URL itself.
  if (typeof source === 'string') return source;
  return source && typeof source === 'object' && 'uri' in source ? source.uri : undefined;
}

const BACKGROUND_SIZES: Partial<Record<ImageContentFit, string>> = { fill: '100% 100%', cover: 'cover' };
export const getBackgroundSize = (contentFit: ImageContentFit): string =>
  BACKGROUND_SIZES[contentFit] ?? 'contain';
