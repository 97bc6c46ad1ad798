import { constUrls } from '@/api/constUrls';
import { appAuthorization, REQUEST_TIMEOUT } from '@/api/httpClients';
import { plainRequest, refusalStatus } from '@/api/plainRequest';
import { showAlert } from '@/platform/alert';
import { platformName } from '@/platform/platformName';
import { isSignedIn } from './currentUser';

/** Whether the content server answers a question for which nobody has to be signed in. */
const serverAnswers = (): Promise<boolean> =>
  plainRequest
    .get(constUrls.getVersion, {
      params: { platform: platformName() },
      headers: { Authorization: appAuthorization },
      timeout: REQUEST_TIMEOUT,
    })
    .then(
      () => true,
      () => false,
    );

/**
 * The account servers answer an expired sign-in with the status 500, and so does a server that is down. It is the
 * sign-in when the server has answers for everybody else. For a guest it is an outage in any case.
 */
export const meansExpiredSignIn = async (status: number | undefined): Promise<boolean> =>
  status === 500 && isSignedIn() && (await serverAnswers()) && isSignedIn();

export const isSignInExpired = (error: unknown): Promise<boolean> => meansExpiredSignIn(refusalStatus(error));

let isShown = false;

/** The one way out is "OK", which should sign the user out. Several requests can find out at once. */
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
  });
}
