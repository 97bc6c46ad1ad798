import { authStorage } from '@/api/authStorage';
import { corvidApi } from '@/api/corvidApi';
import { isFinalFailure } from '@/api/plainRequest';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { storage } from '@/platform/storage';
import { saveOnDevice } from '@/store/saveOnDevice';
import { logIfBug } from '@/utils/caughtErrors';
import { getSignedInUserId } from './currentUser';
import { retryUnlessUserChanged } from './retryUnlessUserChanged';

// Reports sign-ins to the content server, which lists the devices of an account. If a sign-in isn't reported, its
// device is missing from that list.

type Session = { clientId: string; token: string };

/** Holds the client ID of a sign-in that hasn't been reported yet. */
const STORAGE_KEY = 'sessionToOpen';

export const forgetUnreportedSignIn = () => void storage.remove(STORAGE_KEY).catch(logIfBug);

const sendSignInReport = ({ clientId, token }: Session) =>
  corvidApi.saveAuthData({
    token,
    client_id: clientId,
    device_id: deviceInfo.uniqueId(),
    device_name: `${deviceInfo.brand()}-${deviceInfo.model()}`,
    platform: platformName(),
  });

/** A success without a usable body arrives as a `syserror`. */
function wasReceived({ data: response, syserror }: Awaited<ReturnType<typeof sendSignInReport>>): boolean {
  const { status = 500 } = response ?? syserror?.response ?? {};
  return status < 300 || isFinalFailure(syserror);
}

/**
 * Whether the account may be new. Reports the sign-in to find out: the response says whether the user has saved any
 * preferences. Also true if the server refuses the report or doesn't say. False if it can't be reached, or is busy or
 * down.
 */
export async function checkIfAccountMayBeNew(): Promise<boolean> {
  const session = { clientId: getSignedInUserId(), token: await authStorage.getAuthToken() };
  const result = await sendSignInReport(session);
  return wasReceived(result) && !result.data?.data.data?.data?.isOnboarded;
}

/**
 * Reports the sign-in to the content server, and saves on the device whether the user has any preferences. Returns
 * whether the report was received, even if the server refused it.
 */
export async function reportSignIn(session: Session): Promise<boolean> {
  const result = await sendSignInReport(session);
  const { data: response } = result;
  if (response) void saveOnDevice([['ISONBOARDED', String(response.data.data?.data?.isOnboarded ?? false)]]);
  return wasReceived(result);
}

/** For users who are already signed in: retries until the sign-in is reported, even after a restart. */
export async function reportSignInWithRetry(session: Session): Promise<void> {
  void saveOnDevice([[STORAGE_KEY, session.clientId]]);
  await retryUnlessUserChanged(async () => {
    const isReported = await reportSignIn(session);
    if (isReported) forgetUnreportedSignIn();
    return isReported;
  });
}

/** Reports the sign-in if the last run of the app couldn't. */
export async function resumeSignInReport(): Promise<void> {
  const clientId = getSignedInUserId();
  if (clientId && (await storage.get(STORAGE_KEY)) === clientId)
    await reportSignInWithRetry({ clientId, token: await authStorage.getAuthToken() });
}
