import { memo, useCallback, useState, type ReactNode } from 'react';
import { StyleSheet, type ImageSourcePropType, type StyleProp, type ViewStyle } from 'react-native';
import type { ImageContentFit } from 'expo-image';
import type { ImageProps } from '@/platform/Image';
import { LayeredImage } from '@/platform/LayeredImage';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { NO_IMAGE } from '@/utils/imageUrls';

export type PlaceholderImageProps = Pick<ImageProps, 'contentFit' | 'priority'> & {
  source?: ImageSourcePropType;
  /** If not set, the placeholder is as large as the image. */
  placeholderSize?: { width: number; height: number };
  /** Defaults to `contentFit`. */
  placeholderFit?: ImageContentFit;
  /** Leaves the placeholder behind the loaded image, which saves a render. The image must cover it completely. */
  keepsPlaceholder?: boolean;
  style?: StyleProp<ViewStyle>;
  borderRadius?: number;
  children?: ReactNode;
};

const getUri = (source?: ImageSourcePropType) =>
  typeof source === 'object' && 'uri' in source ? source.uri : undefined;

/** An image that shows the default poster while it loads, or if it can't load. */
export const PlaceholderImage = memo(function PlaceholderImage({
  source,
  placeholderSize,
  placeholderFit,
  keepsPlaceholder = false,
  style,
  borderRadius = 0,
  children,
  ...imageProps
}: PlaceholderImageProps) {
  const uri = getUri(source);
  // Stores the URL of the loaded image, because recycled list entries get the image of another title.
  const [loadedImage, setLoadedImage] = useState<{ uri?: string }>();
  const hasNoImage = uri === NO_IMAGE;
  const hidePlaceholder = useCallback(() => setLoadedImage({ uri }), [uri]);
  const showPlaceholder = useCallback(() => setLoadedImage(undefined), []);
  return (
    <LayeredImage
      transition={150}
      {...imageProps}
      // Clears the previous image when a list recycles this entry.
      recyclingKey={uri}
      source={hasNoImage ? null : source}
      placeholder={IMAGES.default_poster_image}
      placeholderFit={placeholderFit ?? imageProps.contentFit}
      placeholderSize={placeholderSize}
      isPlaceholderHidden={!!loadedImage && loadedImage.uri === uri && !hasNoImage}
      onLoad={keepsPlaceholder ? undefined : hidePlaceholder}
      onError={showPlaceholder}
      style={[styles.frame, style, { borderRadius }]}
    >
      {children}
    </LayeredImage>
  );
});

const styles = StyleSheet.create({
  frame: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: color.imageBackground,
  },
});
