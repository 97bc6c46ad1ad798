import { authStorage } from '@/api/authStorage';
import { noteCaught } from '@/utils/caught';
import { currentClientId, isGuestAccount, isSignedIn, signedInUserId } from './currentUser';
import { forgetUser } from './forgetUser';
import { showLoginRequired } from './loginRequired';

// The stores say who is signed in, and the phone keeps their token. A sign-in that breaks off, or a phone that has lost
// something, leaves one without the other. Ask only when the last run's slices have really been read.

/** Takes away the token and the id of somebody whom the app does not count as signed in: they could never sign out. */
export async function endBrokenSignIn(): Promise<void> {
  if (isSignedIn() || isGuestAccount()) return;
  // The storage serves its requests in order, so whoever asks for the token from here on finds none.
  void authStorage.removeAuthData().catch(noteCaught);
  if (currentClientId()) await forgetUser();
}

/** Without a token of theirs the servers take the person for a guest or for somebody else. */
export async function askForLostSignIn(endSession: () => void): Promise<void> {
  if (isSignedIn() && (await authStorage.lacksTokenOf(signedInUserId()))) showLoginRequired(endSession);
}
