import { OtpVerificationForm } from './OtpVerificationForm';

/**
 * Proves a number or an address: of somebody new, of a buyer, of a guest who wants alerts, before another device is
 * signed out, and as the last step of deleting an account.
 */
export const CreateAccountScreen = () => <OtpVerificationForm headerTitle="Verify OTP" flow="REGISTER" />;
