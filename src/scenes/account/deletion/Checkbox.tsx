import { StyleSheet, View } from 'react-native';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';

type CheckboxProps = { isTicked: boolean; isRound?: boolean };

export const Checkbox = ({ isTicked, isRound = false }: CheckboxProps) => (
  <View style={[styles.box, isRound && styles.round, isTicked && styles.ticked]}>
    {isTicked && (
      <Image source={IMAGES.tick_icon} tintColor={color.black} contentFit="contain" style={styles.tick} />
    )}
  </View>
);

const styles = StyleSheet.create({
  box: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(22),
    height: moderateScale(22),
    borderWidth: 1,
    borderColor: color.mutedText,
    borderRadius: moderateScale(4),
  },
  round: { borderRadius: moderateScale(11) },
  ticked: { borderColor: color.activeText, backgroundColor: color.activeText },
  tick: { width: moderateScale(12), height: moderateScale(12) },
});
