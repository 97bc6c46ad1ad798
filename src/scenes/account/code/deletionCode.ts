import { storedUserInfo } from '@/account/currentUser';
import { deleteAccountFromOtp, verifyDeleteAccountOtp } from '@/account/accountDeletion';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { isRefused, refusalMessage, refusalStatus } from '@/api/plainRequest';
import type { AppNavigation } from '@/utils/appNavigation';
import { showSuccessMessage } from '@/utils/flashMessages';
import { ssoNumber } from '../kit/phoneNumbers';
import { Refusal, ServerRefusal } from '../kit/refusal';

/** " at +919876543210" after " at"; nothing where no number is known. */
export function numberAfter(word: string): string {
  const { userNumber } = storedUserInfo();
  return userNumber ? `${word} +${ssoNumber(userNumber)}` : '';
}

/** Has the code sent that confirms the deletion. Also with the status 500, the server's message is for the user. */
export async function sendDeletionCode(
  navigation: AppNavigation,
  event: 'sso__generate_otp' | 'sso__resend_otp',
): Promise<void> {
  await deleteAccountFromOtp().catch((error: unknown) => {
    const isForUser = isRefused(error) || refusalStatus(error) === 500;
    throw new Refusal(isForUser ? refusalMessage(error) : '');
  });
  analyticsTracker.track(event, { eventAction: 'account_deletion_flow', eventLabel: '', eventValue: '' });
  navigation.whenInFront(() => showSuccessMessage(`We have sent you a OTP${numberAfter(' at')}`));
}

/** Deletes the account when the code is right. */
export async function deleteWithCode(otp: string, reason: unknown): Promise<void> {
  await verifyDeleteAccountOtp(otp, reason).catch((error: unknown) => {
    throw isRefused(error) ? new ServerRefusal(refusalMessage(error)) : error;
  });
}
