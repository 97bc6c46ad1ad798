import { memo, useCallback, useState, type ReactNode } from 'react';
import { StyleSheet, type ImageSourcePropType, type StyleProp, type ViewStyle } from 'react-native';
import type { ImageContentFit } from 'expo-image';
import type { ImageProps } from '@/platform/Image';
import { ImageWithPlaceholder } from '@/platform/ImageWithPlaceholder';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { NO_PICTURE } from '@/utils/pictures';

export type PlaceholderImageProps = Pick<ImageProps, 'contentFit' | 'priority'> & {
  source?: ImageSourcePropType;
  /** If not set, the placeholder is as large as the picture. */
  placeholderSize?: { width: number; height: number };
  placeholderFit?: ImageContentFit;
  /**
   * Whether the picture covers the placeholder completely. This saves a second render, which would remove the
   * placeholder after loading.
   */
  isOpaque?: boolean;
  style?: StyleProp<ViewStyle>;
  borderRadius?: number;
  children?: ReactNode;
};

const getUri = (source?: ImageSourcePropType) =>
  typeof source === 'object' && 'uri' in source ? source.uri : undefined;

/** A picture with a local placeholder, which shows until the picture has loaded or if it can't. */
export const PlaceholderImage = memo(function PlaceholderImage({
  source,
  placeholderSize,
  placeholderFit,
  isOpaque = false,
  style,
  borderRadius = 0,
  children,
  ...imageProps
}: PlaceholderImageProps) {
  const uri = getUri(source);
  // Stores the URL of the loaded picture, because recycled rows get the picture of another title.
  const [loadedPicture, setLoadedPicture] = useState<{ uri?: string }>();
  const hasNoPicture = uri === NO_PICTURE;
  const hidePlaceholder = useCallback(() => setLoadedPicture({ uri }), [uri]);
  const showPlaceholder = useCallback(() => setLoadedPicture(undefined), []);
  return (
    <ImageWithPlaceholder
      transition={150}
      {...imageProps}
      // Otherwise, a recycled row would keep showing its previous picture.
      recyclingKey={uri}
      source={hasNoPicture ? null : source}
      placeholder={IMAGES.default_poster_image}
      placeholderFit={placeholderFit ?? imageProps.contentFit}
      placeholderSize={placeholderSize}
      hidesPlaceholder={!!loadedPicture && loadedPicture.uri === uri && !hasNoPicture}
      onLoad={isOpaque ? undefined : hidePlaceholder}
      onError={showPlaceholder}
      style={[styles.frame, style, { borderRadius }]}
    >
      {children}
    </ImageWithPlaceholder>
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
