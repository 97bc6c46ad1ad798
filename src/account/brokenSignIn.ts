import { authStorage } from '@/api/authStorage';
import { logIfBug } from '@/utils/caughtErrors';
import { getCurrentClientId, hasGuestAccount, isSignedIn, getSignedInUserId } from './currentUser';
import { forgetUser } from './forgetUser';
import { showLoginRequired } from './loginRequired';

// The store knows which user is signed in, and `authStorage` has their token. If a sign-in is interrupted or data gets
// lost, one may be left without the other.

/**
 * Removes a leftover token and user ID if the store says that the user isn't signed in, because the app then offers no
 * way to sign out. Call this only after the store has been restored from the device. Otherwise, it would remove a valid
 * token.
 */
export async function cleanUpBrokenSignIn(): Promise<void> {
  if (isSignedIn() || hasGuestAccount()) return;
  // There's no need to wait for this: storage handles requests in order, so later reads find no token.
  void authStorage.removeAuthData().catch(logIfBug);
  if (getCurrentClientId()) await forgetUser();
}

/** Asks users to sign in again if their token is lost, because servers would treat them as a guest or another user. */
export async function showLoginRequiredIfTokenLost(endSession: () => void): Promise<void> {
  if (isSignedIn() && (await authStorage.checkIfTokenMissing(getSignedInUserId())))
    showLoginRequired(endSession);
}
