import type { ReactNode } from 'react';
import { StyleSheet, type ImageSourcePropType, type StyleProp, type ViewStyle } from 'react-native';
import type { ImageContentFit } from 'expo-image';
import { color } from '@/theme/colors';
import { addressOf, sizeFor } from './browser/stylePictures';
import { Image, type ImageProps } from './Image';

export type PictureOnGroundProps = Omit<ImageProps, 'style'> & {
  /** Lies in the middle below the picture, dimmed, and shows until that is there. */
  ground?: ImageSourcePropType;
  groundFit?: ImageContentFit;
  /** Without it, the ground is as large as the picture. */
  groundSize?: { width: number; height: number };
  /** For a picture that does not fill its place and has come. */
  hidesGround?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** A picture and what stands in for it, in the two elements of one picture. */
export function PictureOnGround({
  ground,
  groundFit = 'cover',
  groundSize,
  hidesGround = false,
  style,
  ...picture
}: PictureOnGroundProps) {
  const shown = !hidesGround && groundStyle(addressOf(ground), groundFit, groundSize);
  // The picture rounds its own corners, and what is cut off costs the browser extra with every step of a list.
  return (
    <Image {...picture} style={[style, shown, !picture.children && styles.whole] as ImageProps['style']} />
  );
}

const styles = StyleSheet.create({ whole: { overflow: 'visible' } });

// A background cannot be transparent itself: a veil in the colour of the plate dims it as much.
const VEIL = `${color.pictureGround}4D`;

const known = new Map<string, ViewStyle>();

/** Made once for all pictures of a kind, so that a row has no style of its own to set. */
function groundStyle(
  address: string | undefined,
  fit: ImageContentFit,
  size?: { width: number; height: number },
) {
  if (!address) return undefined;
  // What the app puts there is square.
  const length = size && (fit === 'cover' ? Math.max : Math.min)(size.width, size.height);
  const place = length ? `${length}px` : sizeFor(fit);
  const key = `${address} ${place}`;
  if (!known.has(key)) {
    const ground = {
      backgroundImage: `linear-gradient(${VEIL}, ${VEIL}), url("${address}")`,
      backgroundPosition: 'center',
      backgroundRepeat: 'no-repeat',
      backgroundSize: `auto, ${place}`,
    };
    known.set(key, StyleSheet.create({ ground: ground as ViewStyle }).ground);
  }
  return known.get(key);
}
