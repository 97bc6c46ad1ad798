import { useRef } from 'react';
import { StyleSheet, View, type TextInput } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { AuthContinueButton } from '../shared/AuthContinueButton';
import { AuthScreenLayout } from '../shared/AuthScreenLayout';
import { AuthTextInput } from '../shared/AuthTextInput';
import { isTenDigitNumber } from '../shared/phoneNumbers';
import { useSsoSignInForm } from './useSsoSignInForm';

/** Signs in users who have an account, with a password or a one-time code. */
export function SsoSignInScreen() {
  const form = useSsoSignInForm();
  const { identifierField, secretField } = form;
  const secretInput = useRef<TextInput>(null);
  return (
    <AuthScreenLayout headerTitle="Sign In">
      <View style={styles.fields}>
        <AuthTextInput
          placeholder="Enter Email or Mobile Number"
          autoComplete="username"
          inputMode="email"
          returnKeyType="next"
          submitBehavior="submit"
          onSubmitEditing={() => secretInput.current?.focus()}
          isMobileNumber={isTenDigitNumber(identifierField.text)}
          value={identifierField.text}
          errorText={identifierField.errorText}
          onChangeText={form.changeIdentifier}
          onBlur={form.validateIdentifier}
          onClearText={() => form.changeIdentifier('')}
        />
        <AuthTextInput
          ref={secretInput}
          placeholder="Enter password or OTP"
          autoComplete={form.isCodeExpected ? 'one-time-code' : 'current-password'}
          autoFocus
          isPassword
          maxLength={14}
          returnKeyType="done"
          onSubmitEditing={form.handleSignInPress}
          value={secretField.text}
          errorText={secretField.errorText}
          onChangeText={form.changeSecret}
          onBlur={form.validateSecret}
        />
      </View>
      <SendCodeLink {...form} />
      <AuthContinueButton text="Sign In" forwordIcon onPress={form.handleSignInPress} />
      <Touchable hitSlop={14} onPress={form.handleForgotPasswordPress}>
        <AppText text="Forgot your password?" fontStyle="medium" style={styles.forgotPassword} />
      </Touchable>
    </AuthScreenLayout>
  );
}

type SendCodeLinkProps = { hasTappedSendCode: boolean; secondsLeft: number; handleSendCodePress: () => void };

const SendCodeLink = ({ hasTappedSendCode, secondsLeft, handleSendCodePress }: SendCodeLinkProps) => (
  <Touchable
    hitSlop={14}
    disabled={secondsLeft > 0}
    onPress={handleSendCodePress}
    style={styles.sendCodeLink}
  >
    <AppText
      text={hasTappedSendCode ? 'Resend OTP' : 'Generate OTP '}
      fontStyle="medium"
      style={[styles.sendCodeText, secondsLeft > 0 && styles.waiting]}
    >
      {secondsLeft > 0 && <AppText text={`         In ${secondsLeft} Seconds`} style={styles.seconds} />}
    </AppText>
  </Touchable>
);

const styles = StyleSheet.create({
  fields: { gap: moderateScale(4), marginTop: moderateScale(12) },
  sendCodeLink: { alignSelf: 'flex-end', marginRight: moderateScale(8) },
  sendCodeText: { color: color.white, fontSize: moderateScale(13) },
  waiting: { color: color.mutedText },
  seconds: { color: color.activeText },
  forgotPassword: { color: color.softText, fontSize: moderateScale(13), textAlign: 'center' },
});
