import { getStoredUserInfo } from '@/account/currentUser';
import { deleteAccountFromOtp, verifyDeleteAccountOtp } from '@/account/accountDeletion';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { AppNavigation } from '@/utils/appNavigation';
import { showSuccessMessage } from '@/utils/flashMessages';
import { withCountryCode } from '../shared/phoneNumbers';
import { toAccountError } from '../shared/accountError';

/** Returns " at +919876543210" for "at", or "" if the number is unknown. */
export function getPhoneNumberPhrase(preposition: string): string {
  const { userNumber } = getStoredUserInfo();
  return userNumber ? ` ${preposition} +${withCountryCode(userNumber)}` : '';
}

export async function sendDeletionCode(
  navigation: AppNavigation,
  event: 'sso__generate_otp' | 'sso__resend_otp',
): Promise<void> {
  await deleteAccountFromOtp().catch((error: unknown) => {
    throw toAccountError(error);
  });
  analyticsTracker.track(event, { eventAction: 'account_deletion_flow', eventLabel: '', eventValue: '' });
  navigation.whenVisible(() => showSuccessMessage(`We have sent you a OTP${getPhoneNumberPhrase('at')}`));
}

export async function deleteAccountWithCode(otp: string, reason: unknown): Promise<void> {
  await verifyDeleteAccountOtp(otp, reason).catch((error: unknown) => {
    throw toAccountError(error);
  });
}
