import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { openSupportPage } from '@/components/page/openSupportPage';
import { appleSignIn } from '@/platform/signIn/appleSignIn';
import { platformName } from '@/platform/platformName';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { AuthContinueButton } from '../shared/AuthContinueButton';
import { AuthScreenLayout } from '../shared/AuthScreenLayout';
import { AuthTextInput } from '../shared/AuthTextInput';
import { OrSeparator } from '../shared/OrSeparator';
import { isTenDigitNumber } from '../shared/phoneNumbers';
import { SocialSignInButton } from '../social/SocialSignInButton';
import { useSignInOrRegister } from './useSignInOrRegister';

/** The first sign-in page. */
export function SignInOrRegisterScreen() {
  const navigation = useAppNavigation();
  const { headerTitle = 'Sign in' } = usePageParams<'SignInOrRegister'>();
  const {
    field,
    canContinue,
    changeText,
    validateField,
    clearField,
    handleContinuePress,
    signInWithSocialAccount,
  } = useSignInOrRegister();
  const canSignInWithApple = useCanSignInWithApple();
  return (
    <AuthScreenLayout headerTitle={headerTitle} onClose={navigation.goBack}>
      <AppText text="Sign in or Register" fontStyle="semiBold" style={styles.heading} />
      <View style={styles.socialButtons}>
        <SocialSignInButton provider="google" onPress={signInWithSocialAccount} />
        <SocialSignInButton provider="facebook" onPress={signInWithSocialAccount} />
        {canSignInWithApple && <SocialSignInButton provider="apple" onPress={signInWithSocialAccount} />}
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
        onChangeText={changeText}
        onBlur={validateField}
        onSubmitEditing={canContinue ? handleContinuePress : undefined}
        onClearText={clearField}
      />
      <AuthContinueButton text="Continue" buttonEnable={canContinue} onPress={handleContinuePress} />
      <TermsNotice />
    </AuthScreenLayout>
  );
}

/** Until the check is done, assumes that iPhones support signing in with Apple, because all recent ones do. */
function useCanSignInWithApple(): boolean {
  const [canSignInWithApple, setCanSignInWithApple] = useState(platformName() === 'ios');
  useEffect(() => {
    void appleSignIn.isAvailable().then(setCanSignInWithApple);
  }, []);
  return canSignInWithApple;
}

const TermsNotice = () => (
  <AppText text="By signing up, you agree to our " style={styles.terms}>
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
  socialButtons: { gap: moderateScale(11), marginTop: moderateScale(24) },
  terms: {
    color: color.mutedText,
    fontSize: moderateScale(12),
    lineHeight: moderateScale(20),
    textAlign: 'center',
  },
  link: { textDecorationLine: 'underline' },
});
