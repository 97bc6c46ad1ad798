import { OtpVerificationForm } from './OtpVerificationForm';

/**
 * Verifies a number or email address: of new users, of buyers, of guests who want alerts, before another device is
 * signed out, and as the last step of deleting an account.
 */
export const CreateAccountScreen = () => <OtpVerificationForm headerTitle="Verify OTP" flow="REGISTER" />;
