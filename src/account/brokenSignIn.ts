import { authStorage } from '@/api/authStorage';
import { logIfBug } from '@/utils/caughtErrors';
import { getCurrentClientId, hasGuestAccount, isSignedIn, getSignedInUserId } from './currentUser';
import { forgetUser } from './forgetUser';
import { showLoginRequired } from './loginRequired';

// The store has the user who is signed in, and `authStorage` their token. An interrupted sign-in or lost data can leave
// one without the other.

/**
 * Removes the token and ID of a user who isn't signed in according to the store, because they would have no way to sign
 * out. Call this only after the store has been restored from the device. Otherwise, it would remove a valid token.
 */
export async function endBrokenSignIn(): Promise<void> {
  if (isSignedIn() || hasGuestAccount()) return;
  // Not awaited: storage handles requests in order, so later reads find no token.
  void authStorage.removeAuthData().catch(logIfBug);
  if (getCurrentClientId()) await forgetUser();
}

/** Asks a user whose token is lost to sign in again. Servers would take them for a guest or another user. */
export async function showLoginRequiredIfTokenLost(endSession: () => void): Promise<void> {
  if (isSignedIn() && (await authStorage.checkIfTokenMissing(getSignedInUserId())))
    showLoginRequired(endSession);
}
