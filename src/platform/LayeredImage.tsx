import type { ReactNode } from 'react';
import { StyleSheet, type ImageSourcePropType, type StyleProp, type ViewStyle } from 'react-native';
import type { ImageContentFit } from 'expo-image';
import { color } from '@/theme/colors';
import { getImageUrl, getBackgroundSize } from './browser/cssImages';
import { Image, type ImageProps } from './Image';

export type LayeredImageProps = Omit<ImageProps, 'style'> & {
  /** Shown behind the image while it loads, dimmed and centred. */
  placeholder?: ImageSourcePropType;
  placeholderFit?: ImageContentFit;
  /** Defaults to the size of the image. */
  placeholderSize?: { width: number; height: number };
  /** Set this once the image has loaded, if it may not fully cover the placeholder. */
  isPlaceholderHidden?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** An image with a placeholder behind it. The placeholder is a CSS background, so it needs no elements of its own. */
export function LayeredImage({
  placeholder,
  placeholderFit = 'cover',
  placeholderSize,
  isPlaceholderHidden = false,
  style,
  ...imageProps
}: LayeredImageProps) {
  const placeholderStyle =
    !isPlaceholderHidden && getPlaceholderStyle(getImageUrl(placeholder), placeholderFit, placeholderSize);
  // The image rounds its own corners, so don't clip it. Clipping would cost the browser extra work during scrolling.
  return (
    <Image
      {...imageProps}
      style={[style, placeholderStyle, !imageProps.children && styles.unclipped] as ImageProps['style']}
    />
  );
}

const styles = StyleSheet.create({ unclipped: { overflow: 'visible' } });

// CSS backgrounds have no opacity of their own, so a translucent layer in the background colour dims the placeholder.
const DIMMING_COLOR = `${color.imageBackground}4D`;

const cachedStyles = new Map<string, ViewStyle>();

/** Cached, so that images with the same placeholder share one style. */
function getPlaceholderStyle(
  url: string | undefined,
  fit: ImageContentFit,
  size?: { width: number; height: number },
) {
  if (!url) return undefined;
  // The app's placeholders are square.
  const side = size && (fit === 'cover' ? Math.max : Math.min)(size.width, size.height);
  const backgroundSize = side ? `${side}px` : getBackgroundSize(fit);
  const key = `${url} ${backgroundSize}`;
  if (!cachedStyles.has(key)) {
    const placeholder = {
      backgroundImage: `linear-gradient(${DIMMING_COLOR}, ${DIMMING_COLOR}), url("${url}")`,
      backgroundPosition: 'center',
      backgroundRepeat: 'no-repeat',
      backgroundSize: `auto, ${backgroundSize}`,
    };
    cachedStyles.set(key, StyleSheet.create({ placeholder: placeholder as ViewStyle }).placeholder);
  }
  return cachedStyles.get(key);
}
