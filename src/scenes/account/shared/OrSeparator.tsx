import { StyleSheet, View } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';

export const OrSeparator = () => (
  <View style={styles.row}>
    <Image source={IMAGES.rectangleSplitter} contentFit="fill" style={styles.line} />
    <View style={styles.circle}>
      <AppText text={UI_TEXT.orUppperCaseText} fontStyle="semiBold" style={styles.text} />
    </View>
  </View>
);

const styles = StyleSheet.create({
  row: {
    alignItems: 'center',
    justifyContent: 'center',
    marginTop: moderateScale(11),
    marginBottom: moderateScale(22),
  },
  line: { position: 'absolute', width: '90%', height: moderateScale(5) },
  circle: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(40),
    height: moderateScale(40),
    borderWidth: 1,
    borderColor: color.sheetLine,
    borderRadius: moderateScale(20),
    backgroundColor: '#170E2C',
  },
  text: { color: color.white, fontSize: moderateScale(12) },
});
