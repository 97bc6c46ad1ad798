import { useRef } from 'react';
import { StyleSheet, View, type TextInput } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { AuthContinueButton } from '../kit/AuthContinueButton';
import { AuthScreenLayout } from '../kit/AuthScreenLayout';
import { AuthTextInput } from '../kit/AuthTextInput';
import { isTenDigitNumber } from '../kit/phoneNumbers';
import { useSsoSignIn } from './useSsoSignIn';

/** Signs in users who have an account, with a password or a one-time code. */
export function SsoSignInScreen() {
  const page = useSsoSignIn();
  const { who, secret } = page;
  const secretField = useRef<TextInput>(null);
  return (
    <AuthScreenLayout headerTitle="Sign In">
      <View style={styles.fields}>
        <AuthTextInput
          placeholder="Enter Email or Mobile Number"
          autoComplete="username"
          inputMode="email"
          returnKeyType="next"
          submitBehavior="submit"
          onSubmitEditing={() => secretField.current?.focus()}
          isMobileNumber={isTenDigitNumber(who.text)}
          value={who.text}
          errorText={who.errorText}
          onChangeText={page.typeIdentifier}
          onBlur={page.leaveIdentifier}
          onClearText={() => page.typeIdentifier('')}
        />
        <AuthTextInput
          ref={secretField}
          placeholder="Enter password or OTP"
          autoComplete={page.hasCode ? 'one-time-code' : 'current-password'}
          autoFocus
          isPassword
          maxLength={14}
          returnKeyType="done"
          onSubmitEditing={page.pressSignIn}
          value={secret.text}
          errorText={secret.errorText}
          onChangeText={page.typeSecret}
          onBlur={page.leaveSecret}
        />
      </View>
      <CodeLink {...page} />
      <AuthContinueButton text="Sign In" forwordIcon onPress={page.pressSignIn} />
      <Touchable hitSlop={14} onPress={page.pressForgotten}>
        <AppText text="Forgot your password?" fontStyle="medium" style={styles.forgotten} />
      </Touchable>
    </AuthScreenLayout>
  );
}

type CodeLinkProps = { hasAskedForCode: boolean; secondsLeft: number; pressCode: () => void };

const CodeLink = ({ hasAskedForCode, secondsLeft, pressCode }: CodeLinkProps) => (
  <Touchable hitSlop={14} disabled={secondsLeft > 0} onPress={pressCode} style={styles.code}>
    <AppText
      text={hasAskedForCode ? 'Resend OTP' : 'Generate OTP '}
      fontStyle="medium"
      style={[styles.codeText, secondsLeft > 0 && styles.waiting]}
    >
      {secondsLeft > 0 && <AppText text={`         In ${secondsLeft} Seconds`} style={styles.seconds} />}
    </AppText>
  </Touchable>
);

const styles = StyleSheet.create({
  fields: { gap: moderateScale(4), marginTop: moderateScale(12) },
  code: { alignSelf: 'flex-end', marginRight: moderateScale(8) },
  codeText: { color: color.white, fontSize: moderateScale(13) },
  waiting: { color: color.mutedText },
  seconds: { color: color.activeText },
  forgotten: { color: color.softText, fontSize: moderateScale(13), textAlign: 'center' },
});
