import type { ImageContentFit } from 'expo-image';
import type { ImageProps } from '../Image';

// For pictures that a browser's style sheets draw.

export function addressOf(source: ImageProps['source']): string | undefined {
  // Metro turns a required picture into an object with its address, the tests into the address itself.
  if (typeof source === 'string') return source;
  return source && typeof source === 'object' && 'uri' in source ? source.uri : undefined;
}

const SIZES: Partial<Record<ImageContentFit, string>> = { fill: '100% 100%', cover: 'cover' };
/** How style sheets call a fit. */
export const sizeFor = (contentFit: ImageContentFit): string => SIZES[contentFit] ?? 'contain';
