import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { AppButton } from '@/components/ui/button/AppButton';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { handleEmailValidation } from '@/utils/formValidators';
import { AuthContinueButton } from './shared/AuthContinueButton';
import { AuthScreenLayout } from './shared/AuthScreenLayout';
import { AuthTextInput } from './shared/AuthTextInput';

/** Welcomes new users, and asks for their email address. The address is only validated, not saved or sent. */
export function AccountRegisteredScreen() {
  const navigation = useAppNavigation();
  const { source = 'AccountRegistered' } = usePageParams<'AccountRegistered'>();
  const [email, setEmail] = useState('');
  const [errorText, setErrorText] = useState<string | null>(null);

  const openSignIn = () => navigation.push('SSOSignIn', { source });
  const handleContinuePress = () => {
    const message = handleEmailValidation(email);
    setErrorText(message);
    if (!message) openSignIn();
  };
  return (
    <AuthScreenLayout headerTitle="Account Registered" onClose={navigation.goBack}>
      <Image source={IMAGES.like_icon} contentFit="contain" style={styles.icon} />
      <AppText
        text="Your Strimzo account is successfully registered!"
        fontStyle="semiBold"
        style={styles.heading}
      />
      <AppText text="Do you wish to link your Email Address?" style={styles.question} />
      <AuthTextInput
        placeholder="Enter email to link"
        autoComplete="email"
        inputMode="email"
        returnKeyType="done"
        onSubmitEditing={handleContinuePress}
        value={email}
        errorText={errorText}
        onChangeText={(text) => setEmail(text.trim())}
        onBlur={() => setErrorText(handleEmailValidation(email))}
        onClearText={() => {
          setEmail('');
          setErrorText(null);
        }}
      />
      <AuthContinueButton text="Continue" onPress={handleContinuePress} />
      <AppButton
        text="Not Now"
        onClick={openSignIn}
        buttonStyle={styles.notNowButton}
        textStyle={styles.notNowText}
      />
    </AuthScreenLayout>
  );
}

const styles = StyleSheet.create({
  icon: { alignSelf: 'center', width: moderateScale(72), height: moderateScale(72) },
  heading: {
    marginTop: moderateScale(18),
    color: color.white,
    fontSize: moderateScale(18),
    textAlign: 'center',
  },
  question: {
    marginTop: moderateScale(10),
    marginBottom: moderateScale(24),
    color: color.softText,
    fontSize: moderateScale(14),
    textAlign: 'center',
  },
  notNowButton: {
    height: moderateScale(50),
    borderWidth: 1,
    borderColor: color.highlight,
    borderRadius: moderateScale(25),
    backgroundColor: 'transparent',
  },
  notNowText: { color: color.highlight, fontSize: moderateScale(16) },
});
