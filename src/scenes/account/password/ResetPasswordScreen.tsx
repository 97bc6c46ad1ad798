import { useRef, useState } from 'react';
import type { TextInput } from 'react-native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { ssoApi } from '@/api/signOnClient';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { showErrorMessage, showSuccessMessage } from '@/utils/flashMessages';
import { handleConfirmPasswordValidation, handleResetFormValidation } from '@/utils/formValidators';
import { AuthContinueButton } from '../shared/AuthContinueButton';
import { AuthScreenLayout } from '../shared/AuthScreenLayout';
import { AuthTextInput } from '../shared/AuthTextInput';
import { AccountError } from '../shared/accountError';
import { useAccountTask } from '../shared/useAccountTask';
import { NewPasswordField, PasswordAdvice, useNewPassword } from './NewPasswordField';
import { PasswordChecklist } from './PasswordChecklist';

/** Lets users replace a forgotten password after they have entered their one-time code. */
export function ResetPasswordScreen() {
  const navigation = useAppNavigation();
  const { source = 'ResetPassword', isMobile = false } = usePageParams<'ResetPassword'>();
  const { runUnlessBusy } = useAccountTask();
  const password = useNewPassword();
  const [confirmation, setConfirmation] = useState('');
  const [confirmationError, setConfirmationError] = useState<string | null>(null);
  const confirmationInput = useRef<TextInput>(null);

  const validateConfirmation = () => {
    const message = confirmation
      ? handleConfirmPasswordValidation(password.text, confirmation)
      : 'Please enter a confirm password';
    setConfirmationError(message);
    if (message) showErrorMessage(message);
  };

  const updatePassword = () =>
    runUnlessBusy(async () => {
      const passwords = { password: password.text, repeatPassword: password.text };
      const { data: response } = await ssoApi.updatePassword({ isEmail: !isMobile, ...passwords });
      // Show a generic error, because the server's messages for this request are written for developers.
      if (!response?.data.success) throw new AccountError();
      analyticsTracker.track('sso_reset_password', { eventAction: 'success' });
      navigation.whenVisible(() => {
        showSuccessMessage('Password is updated successfully. Please login in with the new password.');
        navigation.navigate('SSOSignIn', { source });
      });
    });

  const handleResetPress = () => {
    const message = handleResetFormValidation(password.text, confirmation);
    if (message) showErrorMessage(message);
    else void updatePassword();
  };

  return (
    <AuthScreenLayout headerTitle="Reset Password">
      <PasswordAdvice />
      <NewPasswordField
        {...password}
        placeholder="New password"
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => confirmationInput.current?.focus()}
      />
      <AuthTextInput
        ref={confirmationInput}
        placeholder="Confirm password"
        autoComplete="new-password"
        isPassword
        maxLength={14}
        returnKeyType="done"
        onSubmitEditing={password.isAccepted ? handleResetPress : undefined}
        value={confirmation}
        errorText={confirmationError}
        isErrorInBanner
        onChangeText={(typed) => {
          setConfirmation(typed.trim());
          if (!typed) setConfirmationError(null);
        }}
        onBlur={validateConfirmation}
      />
      <PasswordChecklist text={password.text} />
      <AuthContinueButton
        text="Reset Password"
        buttonEnable={password.isAccepted}
        onPress={handleResetPress}
      />
    </AuthScreenLayout>
  );
}
