import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useContextStore } from '@/context-store/StoreProvider';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';

type UserPhotoProps = {
  size: number;
  /** Replaces the default icon if the user has no photo. */
  children?: ReactNode;
};

export function UserPhoto({ size, children }: UserPhotoProps) {
  const userImage = useContextStore((state) => state.userInfo.userImage);
  return (
    <View
      accessibilityRole="image"
      accessibilityLabel={userImage ? 'Your photo' : 'No photo yet'}
      style={[styles.circle, { width: size, height: size, borderRadius: size / 2 }]}
    >
      {userImage ? (
        <Image source={{ uri: userImage }} style={StyleSheet.absoluteFill} />
      ) : (
        (children ?? <Image source={IMAGES.watch} contentFit="contain" style={styles.placeholder} />)
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  circle: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: color.line,
    backgroundColor: color.imageBackground,
  },
  placeholder: { width: '100%', height: '100%' },
});
