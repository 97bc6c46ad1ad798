import { useCallback } from 'react';
import { StyleSheet } from 'react-native';
import { useFocusEffect } from '@react-navigation/native';
import { useIsSignedIn } from '@/account/currentUser';
import { PageContainer } from '@/components/page/PageContainer';
import { ScreenHeader } from '@/components/page/header/ScreenHeader';
import { AppText } from '@/components/ui/text/AppText';
import { MainButton } from '@/components/ui/button/MainButton';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';

/** Asks guests to sign in before they activate a TV, and then opens the page where they enter the TV's code. */
export function TvActivationPromptScreen() {
  const navigation = useAppNavigation();
  const isSignedIn = useIsSignedIn();
  useFocusEffect(
    useCallback(() => {
      if (isSignedIn) navigation.replace('TVLogin');
    }, [isSignedIn, navigation]),
  );
  return (
    <PageContainer hideHeader containerStyle={styles.content}>
      <ScreenHeader title="Activate TV" style={styles.header} />
      <Image source={IMAGES.tv_icon} contentFit="contain" style={styles.image} />
      <AppText text="To Activate Your TV" fontStyle="bold" style={styles.heading} />
      <AppText text="Please Sign In to your account" style={styles.text} />
      <MainButton
        text="Sign in"
        onPress={() => navigation.push('SignInOrRegister', { fromActivateTV: true })}
        style={styles.button}
      />
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  content: { alignItems: 'center', paddingBottom: moderateScale(40) },
  header: { alignSelf: 'stretch' },
  image: { width: moderateScale(178), height: moderateScale(178), marginTop: moderateScale(40) },
  heading: { marginTop: moderateScale(30), color: color.white, fontSize: moderateScale(20) },
  text: { marginTop: moderateScale(8), color: color.softText, fontSize: moderateScale(14) },
  button: { width: '80%', marginTop: moderateScale(40) },
});
