import { OtpVerificationForm } from './OtpVerificationForm';

/**
 * Asks for a one-time code. Despite its name, this page isn't only for new accounts: users also enter codes here to buy
 * a plan, get WhatsApp alerts, sign out another device, or delete their account.
 */
export const CreateAccountScreen = () => <OtpVerificationForm headerTitle="Verify OTP" flow="REGISTER" />;
