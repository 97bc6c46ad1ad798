import { completeSignIn } from '@/account/completeSignIn';
import { ssoApi } from '@/api/signOnClient';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { showSuccessMessage } from '@/utils/flashMessages';
import { AuthContinueButton } from '../shared/AuthContinueButton';
import { AuthScreenLayout } from '../shared/AuthScreenLayout';
import { withoutCountryCode } from '../shared/phoneNumbers';
import { continueAfterSignIn } from '../shared/continueAfterSignIn';
import { createLoginRecord, getUserFromResponse } from '../shared/signInSteps';
import { AccountError } from '../shared/accountError';
import { useAccountTask } from '../shared/useAccountTask';
import { NewPasswordField, PasswordAdvice, useNewPassword } from './NewPasswordField';
import { PasswordChecklist } from './PasswordChecklist';

/** Lets new users set a password after they have entered their one-time code. */
export function CreatePasswordScreen() {
  const navigation = useAppNavigation();
  const { source = 'CreatePassword' } = usePageParams<'CreatePassword'>();
  const { runUnlessBusy } = useAccountTask();
  const password = useNewPassword();

  const createPassword = () =>
    runUnlessBusy(async () => {
      const { data: response } = await ssoApi.setPassword({
        password: password.text,
        repeatPassword: password.text,
      });
      // Show a generic error, because the server's messages for this request are written for developers.
      if (!response?.data.success) throw new AccountError();
      const user = getUserFromResponse(response);
      completeSignIn(createLoginRecord(user));
      // Clear the field, because this page stays open underneath the next one.
      password.changeText('');
      navigation.whenVisible(() => {
        showSuccessMessage('Your Strimzo account is successfully registered!');
        const emailOrNumber = user.cellNumber ? withoutCountryCode(user.cellNumber) : user.email;
        navigation.push('SSOSignIn', { emailOrNumber, source });
      });
    });

  return (
    <AuthScreenLayout
      headerTitle="Create Password"
      onSkip={() =>
        continueAfterSignIn(navigation, () => navigation.navigate('MainStack', { screen: 'Premium' }))
      }
    >
      <PasswordAdvice />
      <NewPasswordField
        {...password}
        placeholder="New Password"
        returnKeyType="done"
        onSubmitEditing={password.isAccepted ? () => void createPassword() : undefined}
      />
      <PasswordChecklist text={password.text} />
      <AuthContinueButton
        text="Create Password"
        buttonEnable={password.isAccepted}
        onPress={() => void createPassword()}
      />
    </AuthScreenLayout>
  );
}
