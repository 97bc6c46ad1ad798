import { markSignedIn } from '@/account/markSignedIn';
import { openSessionInTime } from '@/account/session';
import { noteAsker } from '@/api/authStorage';
import { showSuccessMessage } from '@/utils/flashMessages';
import { ownLogin, type SignedInUser } from '../kit/signInSteps';
import type { CodeRoad } from './codeRoad';

/**
 * Signs in a user whose code was correct, and reports this to the content API. Returns whether they are still signed in
 * afterwards.
 */
export async function signInVerifiedUser({ navigation }: CodeRoad, user: SignedInUser): Promise<boolean> {
  const isStillHere = noteAsker();
  markSignedIn(ownLogin(user));
  await openSessionInTime(user);
  if (isStillHere()) navigation.whenInFront(() => showSuccessMessage('Verified Successfully.'));
  return isStillHere();
}
