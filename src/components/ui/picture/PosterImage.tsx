import { memo, type ReactNode } from 'react';
import { TouchableOpacity, type StyleProp, type ViewStyle } from 'react-native';
import type { ImageContentFit, ImageStyle } from 'expo-image';
import { IMAGES } from '@/theme/images';
import { NO_PICTURE, getWebpUrl } from '@/utils/pictures';
import { PlaceholderImage } from './PlaceholderImage';

type PosterImageProps = {
  /** The bare "http://" and "https://" stand for a missing picture. */
  source?: string;
  width?: number;
  height?: number;
  borderRadius?: number;
  style?: StyleProp<ViewStyle>;
  placeholderImageStyle?: StyleProp<ImageStyle>;
  onPress?: () => void;
  disabled?: boolean;
  /** The picture does not dim under the finger. */
  removeOpacity?: boolean;
  /** Off for addresses that the picture server does not know. */
  normaliseSource?: boolean;
  resizeMode?: ImageContentFit;
  accessibilityLabel?: string;
  /** Drawn over the picture. */
  children?: ReactNode;
};

/** The address that is asked for, or "" when there is no picture. */
export const pictureAddress = (source: string, width: number, height: number): string =>
  /https?:\/\/./.test(source) ? getWebpUrl(width, height, source) : '';

/** The picture of a title, service or article. The placeholder shows until it is there, and when it never comes. */
export const PosterImage = memo(function PosterImage({
  source = NO_PICTURE,
  width = 0,
  height = 0,
  borderRadius = 10,
  style,
  placeholderImageStyle,
  onPress,
  disabled,
  removeOpacity,
  normaliseSource = true,
  resizeMode = 'cover',
  accessibilityLabel,
  children,
}: PosterImageProps) {
  const address = normaliseSource ? pictureAddress(source, width, height) : source;
  return (
    <TouchableOpacity
      accessibilityRole={onPress && 'button'}
      accessibilityLabel={accessibilityLabel}
      activeOpacity={removeOpacity ? 1 : 0.2}
      disabled={disabled}
      onPress={onPress}
    >
      <PlaceholderImage
        source={{ uri: address || NO_PICTURE }}
        placeholderImageSource={IMAGES.default_poster_image}
        placeholderImageStyle={placeholderImageStyle}
        placeholderFit="contain"
        contentFit={resizeMode}
        priority="high"
        borderRadius={borderRadius}
        style={[style, (width || height) > 0 && { width, height }]}
      >
        {children && <>{children}</>}
      </PlaceholderImage>
    </TouchableOpacity>
  );
});
