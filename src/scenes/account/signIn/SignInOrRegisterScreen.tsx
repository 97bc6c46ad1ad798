import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { openSupportPage } from '@/components/page/openSupportPage';
import { appleSignIn } from '@/platform/signIn/appleSignIn';
import { platformName } from '@/platform/platformName';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { AuthContinueButton } from '../kit/AuthContinueButton';
import { AuthScreenLayout } from '../kit/AuthScreenLayout';
import { AuthTextInput } from '../kit/AuthTextInput';
import { OrSeparator } from '../kit/OrSeparator';
import { isTenDigitNumber } from '../kit/phoneNumbers';
import { SocialSignInButton } from '../social/SocialSignInButton';
import { useSignInOrRegister } from './useSignInOrRegister';

/** The first page of the sign-in. */
export function SignInOrRegisterScreen() {
  const navigation = useAppNavigation();
  const { headerTitle = 'Sign in' } = usePageParams<'SignInOrRegister'>();
  const { field, canContinue, type, leaveField, clear, pressContinue, signInOutside } = useSignInOrRegister();
  const hasApple = useCanSignInWithApple();
  return (
    <AuthScreenLayout headerTitle={headerTitle} onClose={navigation.goBack}>
      <AppText text="Sign in or Register" fontStyle="semiBold" style={styles.heading} />
      <View style={styles.services}>
        <SocialSignInButton service="google" onPress={signInOutside} />
        <SocialSignInButton service="facebook" onPress={signInOutside} />
        {hasApple && <SocialSignInButton service="apple" onPress={signInOutside} />}
      </View>
      <OrSeparator />
      <AuthTextInput
        placeholder="Enter Email or Mobile Number"
        autoComplete="username"
        inputMode="email"
        returnKeyType="done"
        isMobileNumber={isTenDigitNumber(field.text)}
        value={field.text}
        errorText={field.errorText}
        onChangeText={type}
        onBlur={leaveField}
        onSubmitEditing={canContinue ? pressContinue : undefined}
        onClearText={clear}
      />
      <AuthContinueButton text="Continue" buttonEnable={canContinue} onPress={pressContinue} />
      <TermsNotice />
    </AuthScreenLayout>
  );
}

/** All recent iPhones support it, so the button is shown until the phone says otherwise. */
function useCanSignInWithApple(): boolean {
  const [hasApple, setHasApple] = useState(platformName() === 'ios');
  useEffect(() => {
    void appleSignIn.isAvailable().then(setHasApple);
  }, []);
  return hasApple;
}

const TermsNotice = () => (
  <AppText text="By signing up, you agree to our " style={styles.consent}>
    <Link text="Privacy Policy" onPress={() => void openSupportPage('PRIVACY_POLICY')} />
    {' and '}
    {'\n'}
    <Link text="Terms & Conditions" onPress={() => void openSupportPage('TERMS_OF_USE')} />
  </AppText>
);

const Link = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <AppText text={text} style={styles.link} textProps={{ accessibilityRole: 'link', onPress }} />
);

const styles = StyleSheet.create({
  heading: { color: color.white, fontSize: moderateScale(18), textAlign: 'center' },
  services: { gap: moderateScale(11), marginTop: moderateScale(24) },
  consent: {
    color: color.mutedText,
    fontSize: moderateScale(12),
    lineHeight: moderateScale(20),
    textAlign: 'center',
  },
  link: { textDecorationLine: 'underline' },
});
