import { StyleSheet, View } from 'react-native';
import { Image } from './Image';
import type { LayeredImageProps } from './LayeredImage';

export const LayeredImage = ({
  placeholder,
  placeholderFit,
  placeholderSize,
  isPlaceholderHidden = false,
  style,
  children,
  ...imageProps
}: LayeredImageProps) => (
  <View style={style}>
    {/* Hide the placeholder, but don't unmount it. Recycled rows would have to recreate it for each image. */}
    <Image
      source={placeholder as number}
      contentFit={placeholderFit}
      style={[styles.placeholder, placeholderSize, isPlaceholderHidden && styles.hidden]}
    />
    <Image {...(imageProps as object)} style={StyleSheet.absoluteFill} />
    {children}
  </View>
);

const styles = StyleSheet.create({
  placeholder: { width: '100%', height: '100%', opacity: 0.7 },
  hidden: { opacity: 0 },
});
