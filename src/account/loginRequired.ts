import { noteAsker } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { appAuthorization } from '@/api/httpClients';
import { isRefused, plainRequest, refusalStatus } from '@/api/plainRequest';
import { showAlert } from '@/platform/alert';
import { platformName } from '@/platform/platformName';
import { accountHeaders } from './accountHeaders';
import { isSignedIn } from './currentUser';

const ask = (address: string, headers: Record<string, string>) =>
  plainRequest.get(address, { params: { platform: platformName() }, headers, anyBody: true });

/** So servers answer an expired sign-in. They also say 500 when they are down, and 401 when they do not know the app itself. */
export const mayMeanExpired = (status: number | undefined): boolean => status === 401 || status === 500;

/** The headers with which every guest's start asks for the plans. */
const asGuest = async () => ({ ...(await accountHeaders('')), auth: '', platform: platformName() });

/**
 * It is the sign-in when everybody else is answered, also about their plans, and the user is refused there, too. For a
 * guest it is an outage in any case.
 */
export async function meansExpiredSignIn(status: number | undefined): Promise<boolean> {
  const isStillHere = noteAsker();
  /** Others can be refused as well, or hear that nobody knows them, but not in the same way. */
  const answers = (address: string, headers: Record<string, string>): Promise<boolean> =>
    ask(address, headers).then(
      () => true,
      (error) => isRefused(error) && refusalStatus(error) !== status,
    );
  return (
    mayMeanExpired(status) &&
    isSignedIn() &&
    (await answers(constUrls.getVersion, { Authorization: appAuthorization })) &&
    (await answers(constUrls.getusersubscription, await asGuest())) &&
    (await ask(constUrls.getusersubscription, await accountHeaders()).catch(refusalStatus)) === status &&
    isStillHere()
  );
}

export const isSignInExpired = (error: unknown): Promise<boolean> => meansExpiredSignIn(refusalStatus(error));

let endSession = () => {};

/**
 * The start of the app says how a sign-in is ended, which also leads away from the pages of the person. A page with a way
 * of its own takes over while it is in front, and gives back with the function that this answers with.
 */
export function endExpiredSignInsWith(end: () => void): () => void {
  const before = endSession;
  endSession = end;
  return () => {
    // Android can have opened another window meanwhile, whose start has a way of its own.
    if (endSession === end) endSession = before;
  };
}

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
    onDismiss: () => (isShown = false),
  });
}

/** Asks the user to sign in again when that is why a request has failed. Answers whether it is. */
export async function showIfSignInExpired(error: unknown, onOk = () => endSession()): Promise<boolean> {
  const isExpired = await isSignInExpired(error);
  if (isExpired) showLoginRequired(onOk);
  return isExpired;
}
