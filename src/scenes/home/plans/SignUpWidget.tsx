import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { useIsSignedIn } from '@/account/currentUser';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { Text } from '@/components/ui/text/Text';
import { Image } from '@/platform/Image';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';

export function SignUpWidget() {
  const isSignedIn = useIsSignedIn();
  const [isOpen, setIsOpen] = useState(true);
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();
  if (isSignedIn || !isOpen) return null;
  return (
    <View style={styles.container}>
      <View style={styles.card}>
        <View style={styles.content}>
          <AppText text={UI_TEXT.signUpUpperCaseText} fontStyle="bold" style={styles.heading} />
          <AppText text={UI_TEXT.reasonsText} fontStyle="semiBold" style={styles.reasons}>
            <Text text={UI_TEXT.signingupMakeSense} fontStyle="light" style={styles.reasonsDetail} />
          </AppText>
          <Touchable
            onPress={() => navigation.push('SignInOrRegister', { source: routeName })}
            style={styles.button}
          >
            <AppText text={UI_TEXT.createAccount} fontStyle="medium" style={styles.buttonText} />
          </Touchable>
        </View>
        <View style={styles.imageColumn}>
          <Image source={IMAGES.create_account} contentFit="contain" style={styles.image} />
        </View>
        <Touchable accessibilityLabel="Close" onPress={() => setIsOpen(false)} style={styles.close}>
          <Image source={IMAGES.cancelIconBanner} contentFit="contain" style={styles.closeIcon} />
        </Touchable>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  container: { paddingBottom: moderateScale(10) },
  card: {
    flexDirection: 'row',
    marginTop: 10,
    marginBottom: -5,
    marginHorizontal: moderateScale(15),
    paddingVertical: moderateScale(17),
    borderWidth: 1,
    borderRadius: moderateScale(8),
    borderColor: withOpacity(color.softText, 0.25),
    backgroundColor: withOpacity(color.raisedButton, 0.45),
  },
  content: { width: '60%', paddingLeft: moderateScale(17) },
  heading: { color: color.white, fontSize: moderateScale(14) },
  reasons: { color: color.white, fontSize: moderateScale(16), marginTop: moderateScale(10) },
  reasonsDetail: { color: color.white, fontSize: moderateScale(16) },
  button: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(145),
    height: moderateScale(33),
    marginTop: moderateScale(20),
    borderWidth: 1,
    borderRadius: moderateScale(27),
    borderColor: color.activeText,
    backgroundColor: color.background,
  },
  buttonText: { color: color.activeText, fontSize: moderateScale(14) },
  imageColumn: {
    width: '40%',
    alignItems: 'flex-end',
    justifyContent: 'center',
    paddingRight: moderateScale(15),
  },
  image: { width: moderateScale(100), height: moderateScale(100) },
  close: {
    position: 'absolute',
    top: moderateScale(6),
    right: moderateScale(5),
    zIndex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(34),
    height: moderateScale(34),
  },
  closeIcon: { width: moderateScale(34), height: moderateScale(34) },
});
