import { authStorage } from '@/api/authStorage';
import { corvidApi } from '@/api/corvidApi';
import { isFinalFailure } from '@/api/httpRequest';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { storage } from '@/platform/storage';
import { saveOnDevice } from '@/store/saveOnDevice';
import { logIfBug } from '@/utils/caughtErrors';
import { getSignedInUserId } from './currentUser';
import { retryUnlessUserChanged } from './retryUnlessUserChanged';

// Reports sign-ins to the content server, which keeps a list of each account's devices. Without the report, this device
// would be missing from that list.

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

/** Counts refusals as received. Even a success arrives as a `syserror` if it has no usable body. */
function wasReceived({ data: response, syserror }: Awaited<ReturnType<typeof sendSignInReport>>): boolean {
  const { status = 500 } = response ?? syserror?.response ?? {};
  return status < 300 || isFinalFailure(syserror);
}

/**
 * Reports the sign-in, and returns whether the account may be new. It may be, unless the response says that the user
 * has saved preferences. Returns false if the server is busy, down or can't be reached.
 */
export async function reportSignInAndCheckIfNew(): Promise<boolean> {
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

/** For users who are already signed in. Keeps retrying until the server receives the report, even after a restart. */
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
