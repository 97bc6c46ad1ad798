import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { AuthContinueButton } from '../shared/AuthContinueButton';
import { AuthScreenLayout } from '../shared/AuthScreenLayout';
import { AuthTextInput } from '../shared/AuthTextInput';
import { withoutCountryCode } from '../shared/phoneNumbers';
import type { CodeFlow } from './codeContext';
import { useCodeForm, useCodeParams } from './useCodeForm';

type OtpVerificationFormProps = { headerTitle: string; flow: CodeFlow };

/** Asks for the code sent to a phone number or email address. The page's parameters say what the code is for. */
export function OtpVerificationForm({ headerTitle, flow }: OtpVerificationFormProps) {
  const navigation = useAppNavigation();
  const { emailOrPhone = '', isMobile, isManageDevices, fromDeleteAccount } = useCodeParams();
  // The close button usually returns to where the sign-in began, but these users are already signed in.
  const onClose = isManageDevices || fromDeleteAccount ? navigation.goBack : undefined;
  const form = useCodeForm(flow);
  const [hasTyped, setHasTyped] = useState(false);
  return (
    <AuthScreenLayout headerTitle={headerTitle} textTransform="none" onClose={onClose} hideLogo>
      <AppText text={UI_TEXT.otpSentText} style={styles.instruction} />
      <AppText
        text={isMobile ? `+91 ${withoutCountryCode(emailOrPhone)}` : emailOrPhone}
        style={[styles.recipient, emailOrPhone.length > 20 && styles.longRecipient]}
      />
      <AppText text={UI_TEXT.enterCodeText} fontStyle="bold" style={styles.instruction} />
      <View style={styles.field}>
        <AuthTextInput
          placeholder={hasTyped ? '' : 'Enter OTP'}
          // With the phone's larger font sizes, the digits wouldn't all fit.
          allowFontScaling={false}
          accessibilityLabel="Enter OTP"
          autoComplete="one-time-code"
          inputMode="numeric"
          returnKeyType="done"
          // Keeps the focus, so that users can type another code if this one is wrong.
          submitBehavior={form.canVerify ? 'submit' : 'blurAndSubmit'}
          onSubmitEditing={form.canVerify ? form.handleVerifyPress : undefined}
          value={form.code}
          errorText={form.isCodeWrong ? UI_TEXT.invalidOtp : null}
          // `ResendSection` shows the error.
          showError={false}
          onChangeText={(text) => {
            setHasTyped(true);
            form.changeCode(text);
          }}
          textInput={[styles.code, !!form.code && styles.digits]}
        />
      </View>
      <ResendSection {...form} />
      <AuthContinueButton text="Verify OTP" buttonEnable={form.canVerify} onPress={form.handleVerifyPress} />
    </AuthScreenLayout>
  );
}

type ResendSectionProps = { secondsLeft: number; isCodeWrong: boolean; handleResendPress: () => void };

function ResendSection({ secondsLeft, isCodeWrong, handleResendPress }: ResendSectionProps) {
  const isWaiting = secondsLeft > 0;
  return (
    <View style={styles.resend}>
      <Touchable hitSlop={12} disabled={isWaiting} onPress={handleResendPress}>
        <AppText
          text={isWaiting ? `Didn’t receive OTP? Resend OTP in ${secondsLeft} Seconds` : UI_TEXT.resendOTP}
          style={[styles.resendText, !isWaiting && styles.resendLink]}
        />
      </Touchable>
      {isCodeWrong && (
        <View style={styles.error}>
          <Image source={IMAGES.cancelIconBanner} contentFit="contain" style={styles.errorIcon} />
          <AppText text={UI_TEXT.invalidOtp} style={styles.errorText} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  instruction: { color: color.white, fontSize: moderateScale(14), textAlign: 'center' },
  recipient: {
    color: color.white,
    fontSize: moderateScale(24),
    lineHeight: moderateScale(45),
    textAlign: 'center',
  },
  longRecipient: {
    marginVertical: moderateScale(10),
    fontSize: moderateScale(17),
    // The longest addresses wrap to a second line.
    lineHeight: moderateScale(25),
  },
  field: { marginTop: moderateScale(48) },
  code: { fontSize: moderateScale(18) },
  digits: {
    // Letter spacing also adds a gap after the last digit. This padding balances it, so the digits are centred.
    paddingLeft: moderateScale(20),
    paddingRight: 0,
    ...Typography.FONT_BOLD,
    letterSpacing: moderateScale(24),
    textAlign: 'center',
  },
  resend: { alignItems: 'center', minHeight: moderateScale(48), marginTop: moderateScale(14) },
  resendText: { color: color.captionText, fontSize: moderateScale(13), textAlign: 'center' },
  resendLink: { color: color.activeText },
  error: { flexDirection: 'row', alignItems: 'center', marginTop: moderateScale(8) },
  errorIcon: { width: moderateScale(16), height: moderateScale(16), marginRight: moderateScale(6) },
  errorText: { color: color.error, fontSize: moderateScale(13) },
});
