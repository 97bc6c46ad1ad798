import { authStorage } from '@/api/authStorage';
import { logIfBug } from '@/utils/caughtErrors';
import { currentClientId, isGuestAccount, isSignedIn, signedInUserId } from './currentUser';
import { forgetUser } from './forgetUser';
import { showLoginRequired } from './loginRequired';

// The store says who is signed in, while `authStorage` keeps their token. An interrupted sign-in or lost data can leave
// one without the other. Call `endBrokenSignIn` only once the last run's slices have been read, or it would remove a
// valid token.

/** Removes the token and ID of a user who doesn't count as signed in. They would have no way to sign out. */
export async function endBrokenSignIn(): Promise<void> {
  if (isSignedIn() || isGuestAccount()) return;
  // Not awaited: storage handles requests in order, so later reads find no token.
  void authStorage.removeAuthData().catch(logIfBug);
  if (currentClientId()) await forgetUser();
}

/** Asks a user whose token is lost to sign in again. Servers would treat them as a guest or as another user. */
export async function showLoginRequiredIfTokenLost(endSession: () => void): Promise<void> {
  if (isSignedIn() && (await authStorage.lacksTokenOf(signedInUserId()))) showLoginRequired(endSession);
}
