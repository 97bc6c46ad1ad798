import type { ImageContentFit } from 'expo-image';
import type { ImageProps } from '../Image';

// Helpers for pictures that are drawn with CSS.

export function getImageUrl(source: ImageProps['source']): string | undefined {
  // Metro turns a required picture into an object with its URL, the tests into the URL itself.
  if (typeof source === 'string') return source;
  return source && typeof source === 'object' && 'uri' in source ? source.uri : undefined;
}

const SIZES: Partial<Record<ImageContentFit, string>> = { fill: '100% 100%', cover: 'cover' };
/** Returns the CSS `background-size` for a fit. */
export const getBackgroundSize = (contentFit: ImageContentFit): string => SIZES[contentFit] ?? 'contain';
