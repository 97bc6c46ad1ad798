import { completeSignIn } from '@/account/completeSignIn';
import { reportSignInWithRetry } from '@/account/signInReport';
import { createSameUserCheck } from '@/api/authStorage';
import { showSuccessMessage } from '@/utils/flashMessages';
import { createLoginRecord, type SignedInUser } from '../shared/signInSteps';
import type { CodeContext } from './codeContext';

/**
 * Signs in a user whose code was correct, and reports the sign-in to the content server. Returns whether they are still
 * signed in afterwards.
 */
export async function signInVerifiedUser({ navigation }: CodeContext, user: SignedInUser): Promise<boolean> {
  const isSameUser = createSameUserCheck();
  completeSignIn(createLoginRecord(user));
  await reportSignInWithRetry(user);
  if (isSameUser()) navigation.whenVisible(() => showSuccessMessage('Verified Successfully.'));
  return isSameUser();
}
