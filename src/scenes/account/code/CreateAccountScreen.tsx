import { OtpVerificationForm } from './OtpVerificationForm';

/**
 * Asks for a one-time code. Besides new accounts, it's used for purchases, WhatsApp alerts, signing out another device
 * and deleting the account.
 */
export const CreateAccountScreen = () => <OtpVerificationForm headerTitle="Verify OTP" flow="REGISTER" />;
