import { OtpVerificationForm } from './OtpVerificationForm';

/** Proves a number or an address: of somebody new, a buyer, a guest who wants alerts, or to sign out another device. */
export const CreateAccountScreen = () => <OtpVerificationForm headerTitle="Verify OTP" flow="REGISTER" />;

/** The last step of deleting an account. */
export const DeleteAccountOtpScreen = CreateAccountScreen;

export const ForgotPasswordScreen = () => (
  <OtpVerificationForm headerTitle="Forgot Password" flow="FORGOT_PASSWORD" />
);
