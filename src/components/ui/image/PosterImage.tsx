import { memo, type ReactNode } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import type { ImageContentFit } from 'expo-image';
import { NO_IMAGE, getWebpUrl } from '@/utils/imageUrls';
import { Touchable } from '../button/Touchable';
import { PlaceholderImage, type PlaceholderImageProps } from './PlaceholderImage';

type PosterImageProps = {
  /** A bare "http://" or "https://" means that there is no image. */
  source?: string;
  width?: number;
  height?: number;
  borderRadius?: number;
  style?: StyleProp<ViewStyle>;
  placeholderSize?: PlaceholderImageProps['placeholderSize'];
  keepsPlaceholder?: boolean;
  onPress?: () => void;
  /** False to load the URL as it is, for images that aren't on our image server. */
  normaliseSource?: boolean;
  resizeMode?: ImageContentFit;
  accessibilityLabel?: string;
  children?: ReactNode;
};

/** Returns the URL to request, or "" if there is no image. */
export const getSizedImageUrl = (source: string, width: number, height: number): string =>
  /https?:\/\/./.test(source) ? getWebpUrl(width, height, source) : '';

/** The image of a title, service or article, with a placeholder while it loads, or if it can't load. */
export const PosterImage = memo(function PosterImage({
  source = NO_IMAGE,
  width = 0,
  height = 0,
  borderRadius = 10,
  style,
  placeholderSize,
  keepsPlaceholder,
  onPress,
  normaliseSource = true,
  resizeMode = 'cover',
  accessibilityLabel,
  children,
}: PosterImageProps) {
  const uri = normaliseSource ? getSizedImageUrl(source, width, height) : source;
  const Frame = onPress ? Touchable : View;
  return (
    <Frame accessibilityLabel={accessibilityLabel} onPress={onPress}>
      <PlaceholderImage
        source={{ uri: uri || NO_IMAGE }}
        placeholderSize={placeholderSize}
        placeholderFit="contain"
        keepsPlaceholder={keepsPlaceholder}
        contentFit={resizeMode}
        priority="high"
        borderRadius={borderRadius}
        style={[style, (width || height) > 0 && { width, height }]}
      >
        {children}
      </PlaceholderImage>
    </Frame>
  );
});
