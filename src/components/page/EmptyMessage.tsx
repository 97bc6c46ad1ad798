import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';

type EmptyMessageProps = {
  text?: string;
  children?: ReactNode;
};

export const EmptyMessage = ({ text = 'Nothing to show here yet', children }: EmptyMessageProps) => (
  <View style={styles.container}>
    <Image source={IMAGES.mobilePopup_Image} contentFit="contain" style={styles.image} />
    <AppText text={text} fontStyle="bold" style={styles.text} />
    {children}
  </View>
);

const styles = StyleSheet.create({
  container: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(24),
    // Small, so that a button still fits in narrow areas, such as beside a menu.
    paddingHorizontal: moderateScale(10),
  },
  image: { width: moderateScale(140), height: moderateScale(140) },
  text: {
    color: color.white,
    fontSize: moderateScale(18),
    textAlign: 'center',
    paddingHorizontal: moderateScale(20),
  },
});
