import { StyleSheet, View } from 'react-native';
import { BlurView } from 'expo-blur';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';

/** Tells users who bought a plan without signing in why they need to sign in. */
export function GuestAccountBanner() {
  const { push } = useAppNavigation();
  return (
    <View style={styles.banner}>
      <View style={styles.headingRow}>
        <Image source={IMAGES.information} contentFit="contain" style={styles.icon} />
        <AppText text="Sign in required to access content" fontStyle="semiBold" style={styles.heading} />
      </View>
      <AppText
        text="You will not be able watch any content from SonyLIV, Zee5 and Sun NXT without signing in"
        style={styles.text}
      />
      <Touchable onPress={() => push('SignInOrRegister')} style={styles.signInButton}>
        <BlurView tint="light" intensity={12} style={StyleSheet.absoluteFill} />
        <AppText text="Sign in to access all content" fontStyle="semiBold" style={styles.signInText} />
        <Image source={IMAGES.aroow} tintColor={color.white} contentFit="contain" style={styles.arrow} />
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  banner: { marginTop: moderateScale(12) },
  headingRow: { flexDirection: 'row', alignItems: 'center' },
  icon: { width: moderateScale(18), height: moderateScale(18), marginRight: moderateScale(8) },
  heading: { flex: 1, color: color.white, fontSize: moderateScale(15) },
  text: {
    marginTop: moderateScale(8),
    color: color.softText,
    fontSize: moderateScale(13),
    lineHeight: moderateScale(19),
  },
  signInButton: {
    flexDirection: 'row',
    alignItems: 'center',
    height: moderateScale(80),
    marginTop: moderateScale(16),
    paddingHorizontal: moderateScale(16),
    borderRadius: moderateScale(10),
    overflow: 'hidden',
  },
  signInText: { flex: 1, color: color.white, fontSize: moderateScale(16) },
  arrow: { width: moderateScale(14), height: moderateScale(14) },
});
