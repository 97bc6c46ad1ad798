import { OtpVerificationForm } from './OtpVerificationForm';

export const ForgotPasswordScreen = () => (
  <OtpVerificationForm headerTitle="Forgot Password" flow="FORGOT_PASSWORD" />
);
