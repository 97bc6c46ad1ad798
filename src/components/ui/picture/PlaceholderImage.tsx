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
   * Whether the picture covers the placeholder completely. If not, a second render removes the placeholder after
   * loading.
   */
  isOpaque?: boolean;
  style?: StyleProp<ViewStyle>;
  borderRadius?: number;
  children?: ReactNode;
};

const uriOf = (source?: ImageSourcePropType) =>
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
  ...options
}: PlaceholderImageProps) {
  const uri = uriOf(source);
  // Stores which picture has loaded, because recycled rows get the picture of another title.
  const [loaded, setLoaded] = useState<{ uri?: string }>();
  const hasNoPicture = uri === NO_PICTURE;
  const hidePlaceholder = useCallback(() => setLoaded({ uri }), [uri]);
  const showPlaceholder = useCallback(() => setLoaded(undefined), []);
  return (
    <ImageWithPlaceholder
      transition={150}
      {...options}
      // Without it, a recycled row would keep showing its previous picture.
      recyclingKey={uri}
      source={hasNoPicture ? null : source}
      placeholder={IMAGES.default_poster_image}
      placeholderFit={placeholderFit ?? options.contentFit}
      placeholderSize={placeholderSize}
      hidesPlaceholder={!!loaded && loaded.uri === uri && !hasNoPicture}
      onLoad={isOpaque ? undefined : hidePlaceholder}
      onError={showPlaceholder}
      style={[styles.plate, style, { borderRadius }]}
    >
      {children}
    </ImageWithPlaceholder>
  );
});

const styles = StyleSheet.create({
  plate: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: color.pictureGround,
  },
});
