import { refusalStatus } from '@/api/plainRequest';
import { showAlert } from '@/platform/alert';
import { isSignedIn } from './currentUser';

/** The account servers answer an expired sign-in with the status 500. For a guest that is an outage like any other. */
export const isSignInExpired = (error: unknown): boolean => refusalStatus(error) === 500 && isSignedIn();

/** The one way out is "OK", which should sign the user out. */
export const showLoginRequired = (onOk: () => void): void =>
  showAlert({
    title: 'Login Required',
    message: 'Your session has expired, Please login.',
    buttons: [{ text: 'OK', style: 'default', onPress: onOk }],
    cancelable: false,
  });
