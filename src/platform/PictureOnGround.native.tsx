import { StyleSheet, View } from 'react-native';
import { Image } from './Image';
import type { PictureOnGroundProps } from './PictureOnGround';

/** On phones the ground is a picture of its own, which stays when the other one has come over it. */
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
    {/* Hidden rather than taken away: rows that are recycled would make it anew for every picture. */}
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
