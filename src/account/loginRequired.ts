import { createSameUserCheck } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { appAuthorization } from '@/api/httpClients';
import { isRefused, plainRequest, refusalStatus } from '@/api/plainRequest';
import { showAlert } from '@/platform/alert';
import { platformName } from '@/platform/platformName';
import { accountHeaders } from './accountHeaders';
import { isSignedIn } from './currentUser';

const sendRequest = (url: string, headers: Record<string, string>) =>
  plainRequest.get(url, { params: { platform: platformName() }, headers, anyBody: true });

/** Servers send either status for an expired sign-in. But 500 may also be an outage, and 401 an unknown app key. */
export const mayMeanExpiredSignIn = (status: number | undefined): boolean => status === 401 || status === 500;

/** The headers with which the app requests a guest's plans. */
const guestHeaders = async () => ({ ...(await accountHeaders('')), auth: '', platform: platformName() });

/**
 * Whether a response with this status means that the user's sign-in has expired. To find out, sends a request that
 * needs no user, then requests plans as a guest and as the user. The sign-in has expired if only the user's request
 * fails with this status. For guests, the status never means that.
 */
export async function meansExpiredSignIn(status: number | undefined): Promise<boolean> {
  const isSameUser = createSameUserCheck();
  /** A refusal with another status also counts as a response. */
  const isAnswered = (url: string, headers: Record<string, string>): Promise<boolean> =>
    sendRequest(url, headers).then(
      () => true,
      (error) => isRefused(error) && refusalStatus(error) !== status,
    );
  return (
    mayMeanExpiredSignIn(status) &&
    isSignedIn() &&
    (await isAnswered(constUrls.getVersion, { Authorization: appAuthorization })) &&
    (await isAnswered(constUrls.getusersubscription, await guestHeaders())) &&
    (await sendRequest(constUrls.getusersubscription, await accountHeaders()).catch(refusalStatus)) ===
      status &&
    isSameUser()
  );
}

export const isSignInExpired = (error: unknown): Promise<boolean> => meansExpiredSignIn(refusalStatus(error));

let endSession = () => {};

/**
 * Sets what happens when a sign-in has expired: it signs the user out and leaves their pages. Startup sets the default.
 * A page can override it while it's in front. The returned function restores the previous handler.
 */
export function setExpiredSignInHandler(handler: () => void): () => void {
  const previousHandler = endSession;
  endSession = handler;
  return () => {
    // On Android, a new window may have set its own handler in the meantime.
    if (endSession === handler) endSession = previousHandler;
  };
}

let isAlertOpen = false;

/** Shows an alert with only an "OK" button, which should sign the user out. Several failed requests share one alert. */
export function showLoginRequired(onOk: () => void): void {
  if (isAlertOpen) return;
  isAlertOpen = true;
  const onPress = () => {
    isAlertOpen = false;
    onOk();
  };
  showAlert({
    title: 'Login Required',
    message: 'Your session has expired, Please login.',
    buttons: [{ text: 'OK', style: 'default', onPress }],
    cancelable: false,
    onDismiss: () => (isAlertOpen = false),
  });
}

/** Asks the user to sign in again if the request failed because their sign-in has expired. Returns whether it has. */
export async function showLoginRequiredIfExpired(
  error: unknown,
  onOk = () => endSession(),
): Promise<boolean> {
  const isExpired = await isSignInExpired(error);
  if (isExpired) showLoginRequired(onOk);
  return isExpired;
}
