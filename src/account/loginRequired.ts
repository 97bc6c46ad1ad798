import { createSameUserCheck } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { appAuthorization } from '@/api/httpClients';
import { isRefused, plainRequest, refusalStatus } from '@/api/plainRequest';
import { showAlert } from '@/platform/alert';
import { platformName } from '@/platform/platformName';
import { accountHeaders } from './accountHeaders';
import { isSignedIn } from './currentUser';

const ask = (address: string, headers: Record<string, string>) =>
  plainRequest.get(address, { params: { platform: platformName() }, headers, anyBody: true });

/** Servers use both for an expired sign-in. But 500 may also be an outage, and 401 may mean an unknown app key. */
export const mayMeanExpired = (status: number | undefined): boolean => status === 401 || status === 500;

/** The headers that a guest's app sends with its request for plans at startup. */
const guestHeaders = async () => ({ ...(await accountHeaders('')), auth: '', platform: platformName() });

/**
 * Returns whether the user's sign-in has expired: the server answers the app itself and a guest's request for plans,
 * but refuses the same request from the user. For guests, a refusal is always an outage.
 */
export async function meansExpiredSignIn(status: number | undefined): Promise<boolean> {
  const isStillHere = createSameUserCheck();
  /** A refusal with another status also counts as an answer. */
  const answers = (address: string, headers: Record<string, string>): Promise<boolean> =>
    ask(address, headers).then(
      () => true,
      (error) => isRefused(error) && refusalStatus(error) !== status,
    );
  return (
    mayMeanExpired(status) &&
    isSignedIn() &&
    (await answers(constUrls.getVersion, { Authorization: appAuthorization })) &&
    (await answers(constUrls.getusersubscription, await guestHeaders())) &&
    (await ask(constUrls.getusersubscription, await accountHeaders()).catch(refusalStatus)) === status &&
    isStillHere()
  );
}

export const isSignInExpired = (error: unknown): Promise<boolean> => meansExpiredSignIn(refusalStatus(error));

let endSession = () => {};

/**
 * Sets how an expired sign-in is ended, which also leaves the user's pages. Startup sets the default. A page can
 * override it while it's in front, and restores it by calling the returned function.
 */
export function setExpiredSignInHandler(end: () => void): () => void {
  const before = endSession;
  endSession = end;
  return () => {
    // On Android, a new window may have set its own handler in the meantime.
    if (endSession === end) endSession = before;
  };
}

let isShown = false;

/** "OK" is the only way out, and should sign the user out. Several failed requests show only one alert. */
export function showLoginRequired(onOk: () => void): void {
  if (isShown) return;
  isShown = true;
  const onPress = () => {
    isShown = false;
    onOk();
  };
  showAlert({
    title: 'Login Required',
    message: 'Your session has expired, Please login.',
    buttons: [{ text: 'OK', style: 'default', onPress }],
    cancelable: false,
    onDismiss: () => (isShown = false),
  });
}

/** Asks the user to sign in again if the request failed because their sign-in expired. Returns whether it did. */
export async function showLoginRequiredIfExpired(
  error: unknown,
  onOk = () => endSession(),
): Promise<boolean> {
  const isExpired = await isSignInExpired(error);
  if (isExpired) showLoginRequired(onOk);
  return isExpired;
}
