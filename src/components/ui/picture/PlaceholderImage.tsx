import { memo, useCallback, useState, type ReactNode } from 'react';
import { StyleSheet, View, type ImageSourcePropType, type StyleProp, type ViewStyle } from 'react-native';
import type { ImageContentFit, ImageStyle } from 'expo-image';
import { Image, type ImageProps } from '@/platform/Image';
import { color } from '@/theme/colors';
import { NO_PICTURE } from '@/utils/pictures';

export type PlaceholderImageProps = Pick<ImageProps, 'contentFit' | 'priority'> & {
  source?: ImageSourcePropType;
  placeholderImageSource?: ImageSourcePropType;
  placeholderImageStyle?: StyleProp<ImageStyle>;
  /** Without it, the placeholder fills its place like the picture. */
  placeholderFit?: ImageContentFit;
  style?: StyleProp<ViewStyle>;
  borderRadius?: number;
  children?: ReactNode;
};

const uriOf = (source?: ImageSourcePropType) =>
  typeof source === 'object' && 'uri' in source ? source.uri : undefined;

/** A picture over a local one, which shows until the picture has loaded and whenever it cannot. */
export const PlaceholderImage = memo(function PlaceholderImage({
  source,
  placeholderImageSource,
  placeholderImageStyle,
  placeholderFit,
  style,
  borderRadius = 0,
  children,
  ...options
}: PlaceholderImageProps) {
  const uri = uriOf(source);
  // Remembers which picture it was, because a recycled row gets the picture of another title.
  const [loaded, setLoaded] = useState<{ uri?: string }>();
  const showsPlaceholder = !loaded || loaded.uri !== uri;
  const hasNoPicture = uri === NO_PICTURE;
  const showPicture = useCallback(() => setLoaded({ uri }), [uri]);
  const showPlaceholder = useCallback(() => setLoaded(undefined), []);
  return (
    <View style={[styles.plate, style, { borderRadius }]}>
      {/* Hidden rather than taken away: rows that are recycled would make it anew for every picture. */}
      <Image
        source={placeholderImageSource}
        contentFit={placeholderFit ?? options.contentFit}
        style={[
          styles.placeholder,
          placeholderImageStyle,
          !showsPlaceholder && !hasNoPicture && styles.hidden,
        ]}
      />
      <Image
        transition={150}
        {...options}
        // Without it, a recycled row would go on showing its last picture.
        recyclingKey={uri}
        source={hasNoPicture ? null : source}
        style={StyleSheet.absoluteFill}
        onLoad={showPicture}
        onError={showPlaceholder}
      />
      {children}
    </View>
  );
});

const styles = StyleSheet.create({
  plate: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: color.pictureGround,
  },
  placeholder: { width: '100%', height: '100%', opacity: 0.7 },
  hidden: { opacity: 0 },
});
