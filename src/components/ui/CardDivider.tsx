import { StyleSheet } from 'react-native';
import { Image } from '@/platform/Image';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';

export const CardDivider = () => <Image source={IMAGES.Line} contentFit="fill" style={styles.line} />;

const styles = StyleSheet.create({
  line: { width: '100%', height: 1, marginVertical: moderateScale(12), opacity: 0.8 },
});
