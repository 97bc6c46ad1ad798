import { StyleSheet } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';

export const StoriesFilterButton = ({ onPress }: { onPress: () => void }) => (
  <Touchable accessibilityLabel="Filter stories" onPress={onPress} style={styles.button}>
    <Image source={IMAGES.filterIcon} contentFit="contain" style={styles.icon} />
  </Touchable>
);

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    right: moderateScale(10),
    bottom: moderateScale(10),
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(40),
    height: moderateScale(40),
    borderRadius: moderateScale(20),
    backgroundColor: color.accent,
  },
  icon: { width: moderateScale(20), height: moderateScale(20) },
});
