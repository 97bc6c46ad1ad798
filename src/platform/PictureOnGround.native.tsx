import { StyleSheet, View } from 'react-native';
import { Image } from './Image';
import type { PictureOnGroundProps } from './PictureOnGround';

/** On phones, the ground is a separate image, which stays after the picture has loaded on top of it. */
export const PictureOnGround = ({
  ground,
  groundFit,
  groundSize,
  hidesGround = false,
  style,
  children,
  ...picture
}: PictureOnGroundProps) => (
  <View style={style}>
    {/* Hidden rather than unmounted, as recycled rows would have to recreate it for every picture. */}
    <Image
      source={ground as number}
      contentFit={groundFit}
      style={[styles.ground, groundSize, hidesGround && styles.hidden]}
    />
    <Image {...(picture as object)} style={StyleSheet.absoluteFill} />
    {children}
  </View>
);

const styles = StyleSheet.create({
  ground: { width: '100%', height: '100%', opacity: 0.7 },
  hidden: { opacity: 0 },
});
