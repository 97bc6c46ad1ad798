import { StyleSheet, View } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';

/** Replaces the list of services if none has the title. */
export const UnavailableNotice = () => (
  <View style={styles.box}>
    <Image source={IMAGES.information_image} contentFit="contain" style={styles.icon} />
    <View style={styles.textBox}>
      <AppText text={UI_TEXT.currentlyUnavailableText} style={styles.text} />
    </View>
  </View>
);

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    padding: moderateScale(10),
    marginTop: moderateScale(16),
    marginHorizontal: PAGE_MARGIN,
    borderWidth: 1,
    borderRadius: moderateScale(5),
    borderColor: color.sheetLine,
    backgroundColor: color.background,
  },
  icon: { width: moderateScale(25), height: moderateScale(25) },
  textBox: { flex: 1, paddingHorizontal: moderateScale(10) },
  text: {
    color: color.white,
    fontSize: moderateScale(13),
    lineHeight: moderateScale(18),
    opacity: 0.5,
  },
});
