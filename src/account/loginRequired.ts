import { createSameUserCheck } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { appAuthorization } from '@/api/httpClients';
import { isFinalFailure, httpRequest, getErrorStatus } from '@/api/httpRequest';
import { showAlert } from '@/platform/alert';
import { platformName } from '@/platform/platformName';
import { getAccountHeaders } from './accountHeaders';
import { isSignedIn } from './currentUser';

const sendTestRequest = (url: string, headers: Record<string, string>) =>
  httpRequest.get(url, { params: { platform: platformName() }, headers, isContentOptional: true });

/** If the sign-in has expired, servers send 401 or 500. But 500 may also be an outage, and 401 an unknown app key. */
export const mayMeanExpiredSignIn = (status: number | undefined): boolean => status === 401 || status === 500;

const getGuestHeaders = async () => ({
  ...(await getAccountHeaders('')),
  auth: '',
  platform: platformName(),
});

/**
 * Finds out whether a response with this status means that the user's sign-in has expired. To do so, it sends a request
 * that works without a sign-in, and then requests the plans twice, as a guest and as the user. If only the last request
 * gets the same status, the sign-in has expired.
 */
export async function checkIfSignInExpired(status: number | undefined): Promise<boolean> {
  const isSameUser = createSameUserCheck();
  /** Whether the request succeeds, or is refused with another status. */
  const checkIfStatusDiffers = (url: string, headers: Record<string, string>): Promise<boolean> =>
    sendTestRequest(url, headers).then(
      () => true,
      (error) => isFinalFailure(error) && getErrorStatus(error) !== status,
    );
  return (
    mayMeanExpiredSignIn(status) &&
    isSignedIn() &&
    (await checkIfStatusDiffers(constUrls.getVersion, { Authorization: appAuthorization })) &&
    (await checkIfStatusDiffers(constUrls.getusersubscription, await getGuestHeaders())) &&
    (await sendTestRequest(constUrls.getusersubscription, await getAccountHeaders()).catch(
      getErrorStatus,
    )) === status &&
    isSameUser()
  );
}

let expiredSignInHandler = () => {};

/**
 * Sets the function that runs when the user taps "OK" in the alert about an expired sign-in. It should sign them out
 * and close the pages that need an account. Startup sets the default, and a page can override it while it's in front.
 * The returned function restores the previous handler.
 */
export function setExpiredSignInHandler(handler: () => void): () => void {
  const previousHandler = expiredSignInHandler;
  expiredSignInHandler = handler;
  return () => {
    // On Android, a new window may already have set its own handler.
    if (expiredSignInHandler === handler) expiredSignInHandler = previousHandler;
  };
}

let isAlertOpen = false;

/** Tells the user that their session has expired. `onOk` should sign them out. Only one alert is open at a time. */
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
  onOk = () => expiredSignInHandler(),
): Promise<boolean> {
  const isExpired = await checkIfSignInExpired(getErrorStatus(error));
  if (isExpired) showLoginRequired(onOk);
  return isExpired;
}
