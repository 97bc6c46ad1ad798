import type { ReactNode } from 'react';
import { StyleSheet, type ImageSourcePropType, type StyleProp, type ViewStyle } from 'react-native';
import type { ImageContentFit } from 'expo-image';
import { color } from '@/theme/colors';
import { getImageUrl, getBackgroundSize } from './browser/stylePictures';
import { Image, type ImageProps } from './Image';

export type ImageWithPlaceholderProps = Omit<ImageProps, 'style'> & {
  /** A dimmed placeholder, centred behind the picture, for while that loads. */
  placeholder?: ImageSourcePropType;
  placeholderFit?: ImageContentFit;
  /** Defaults to the size of the picture. */
  placeholderSize?: { width: number; height: number };
  /** Set once a picture has loaded that doesn't fully cover the ground. */
  hidesPlaceholder?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** A picture and its placeholder, in the same two elements that a picture needs by itself. */
export function ImageWithPlaceholder({
  placeholder,
  placeholderFit = 'cover',
  placeholderSize,
  hidesPlaceholder = false,
  style,
  ...picture
}: ImageWithPlaceholderProps) {
  const shown =
    !hidesPlaceholder && getPlaceholderStyle(getImageUrl(placeholder), placeholderFit, placeholderSize);
  // The picture rounds its own corners, and clipping costs the browser extra work on every scroll step.
  return (
    <Image {...picture} style={[style, shown, !picture.children && styles.whole] as ImageProps['style']} />
  );
}

const styles = StyleSheet.create({ whole: { overflow: 'visible' } });

// A background has no opacity of its own, so a translucent layer in the ground colour dims it instead.
const DIMMING_COLOR = `${color.pictureGround}4D`;

const cachedStyles = new Map<string, ViewStyle>();

/** Cached, so that pictures of the same kind share one style. */
function getPlaceholderStyle(
  address: string | undefined,
  fit: ImageContentFit,
  size?: { width: number; height: number },
) {
  if (!address) return undefined;
  // The app's placeholders are square.
  const length = size && (fit === 'cover' ? Math.max : Math.min)(size.width, size.height);
  const place = length ? `${length}px` : getBackgroundSize(fit);
  const key = `${address} ${place}`;
  if (!cachedStyles.has(key)) {
    const ground = {
      backgroundImage: `linear-gradient(${DIMMING_COLOR}, ${DIMMING_COLOR}), url("${address}")`,
      backgroundPosition: 'center',
      backgroundRepeat: 'no-repeat',
      backgroundSize: `auto, ${place}`,
    };
    cachedStyles.set(key, StyleSheet.create({ ground: ground as ViewStyle }).ground);
  }
  return cachedStyles.get(key);
}
