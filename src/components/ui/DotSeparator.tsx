import { StyleSheet, View } from 'react-native';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

export const DotSeparator = () => <View style={styles.dot} />;

const styles = StyleSheet.create({
  dot: {
    width: moderateScale(5.5),
    height: moderateScale(5.5),
    borderRadius: moderateScale(5.5) / 2,
    marginHorizontal: moderateScale(6),
    marginTop: moderateScale(1),
    backgroundColor: color.badge,
  },
});
