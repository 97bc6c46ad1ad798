import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Image } from '@/platform/Image';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';

/** Marks a still as a video. Taps pass through to the still. */
export const PlayBadge = ({ style }: { style?: StyleProp<ViewStyle> }) => (
  <View style={[styles.badge, style]}>
    <Image source={IMAGES.playIcon} contentFit="contain" style={styles.icon} />
  </View>
);

const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    left: moderateScale(8),
    bottom: moderateScale(8),
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(26),
    height: moderateScale(26),
    borderRadius: moderateScale(4),
    backgroundColor: withOpacity(color.background, 0.7),
    pointerEvents: 'none',
  },
  icon: { width: moderateScale(12), height: moderateScale(12) },
});
