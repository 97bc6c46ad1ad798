import { StyleSheet, View } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';

/** Looks like a button, but users can tap the whole card around it to upgrade their plan. */
export const UpgradeLabel = () => (
  <View style={styles.label}>
    <AppText text={UI_TEXT.upgrade} fontStyle="medium" style={styles.text} />
    <Image source={IMAGES.plansForward} tintColor={color.black} contentFit="contain" style={styles.arrow} />
  </View>
);

const styles = StyleSheet.create({
  label: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(6),
    paddingHorizontal: moderateScale(10),
    paddingVertical: moderateScale(8),
    borderRadius: moderateScale(4),
    backgroundColor: color.activeText,
  },
  text: { color: color.black, fontSize: moderateScale(12) },
  arrow: { width: moderateScale(11), height: moderateScale(11) },
});
