import { StyleSheet, View } from 'react-native';
import { Image } from './Image';
import type { ImageWithPlaceholderProps } from './ImageWithPlaceholder';

/** On phones, the ground is a separate image, which stays after the picture has loaded on top of it. */
export const ImageWithPlaceholder = ({
  placeholder,
  placeholderFit,
  placeholderSize,
  hidesPlaceholder = false,
  style,
  children,
  ...picture
}: ImageWithPlaceholderProps) => (
  <View style={style}>
    {/* Hidden rather than unmounted, as recycled rows would have to recreate it for every picture. */}
    <Image
      source={placeholder as number}
      contentFit={placeholderFit}
      style={[styles.ground, placeholderSize, hidesPlaceholder && styles.hidden]}
    />
    <Image {...(picture as object)} style={StyleSheet.absoluteFill} />
    {children}
  </View>
);

const styles = StyleSheet.create({
  ground: { width: '100%', height: '100%', opacity: 0.7 },
  hidden: { opacity: 0 },
});
