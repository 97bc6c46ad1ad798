import { authStorage } from '@/api/authStorage';
import { corvidApi } from '@/api/corvidApi';
import { isRefused } from '@/api/plainRequest';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { storage } from '@/platform/storage';
import { saveOnDevice } from '@/store/saveOnDevice';
import { logIfBug } from '@/utils/caughtErrors';
import { signedInUserId } from './currentUser';
import { retryUntilDone } from './retryUntilDone';

// The content API lists an account's devices, but only those that have reported their sign-in.

type Session = { clientId: string; token: string };

/** Holds the client ID of a sign-in that hasn't been reported yet. */
const KEY = 'sessionToOpen';

export const forgetSession = () => void storage.remove(KEY).catch(logIfBug);

const reportSignIn = ({ clientId, token }: Session) =>
  corvidApi.saveAuthData({
    token,
    client_id: clientId,
    device_id: deviceInfo.uniqueId(),
    device_name: `${deviceInfo.brand()}-${deviceInfo.model()}`,
    platform: platformName(),
  });

/** A success without a usable body arrives as a `syserror`. */
function wasReceived({ data: answer, syserror }: Awaited<ReturnType<typeof reportSignIn>>): boolean {
  const { status = 500 } = answer ?? syserror?.response ?? {};
  return status < 300 || isRefused(syserror);
}

/** Returns whether the server knows of no preferences that the user has chosen. False while it can't answer. */
export async function hasNoChoices(): Promise<boolean> {
  const session = { clientId: signedInUserId(), token: await authStorage.getAuthToken() };
  const result = await reportSignIn(session);
  return wasReceived(result) && !result.data?.data.data?.data?.isOnboarded;
}

/** Reports the sign-in to the content API. Returns whether it has heard, which includes a refusal. */
export async function openSession(session: Session): Promise<boolean> {
  const result = await reportSignIn(session);
  const { data: answer } = result;
  if (answer) void saveOnDevice([['ISONBOARDED', String(answer.data.data?.data?.isOnboarded ?? false)]]);
  return wasReceived(result);
}

/** For users who are already signed in: retries until the sign-in is reported, even after a restart. */
export async function openSessionWithRetry(session: Session): Promise<void> {
  void saveOnDevice([[KEY, session.clientId]]);
  await retryUntilDone(async () => {
    const hasHeard = await openSession(session);
    if (hasHeard) forgetSession();
    return hasHeard;
  });
}

/** Resumes what the last run couldn't finish. */
export async function resumeOpeningSession(): Promise<void> {
  const clientId = signedInUserId();
  if (clientId && (await storage.get(KEY)) === clientId)
    await openSessionWithRetry({ clientId, token: await authStorage.getAuthToken() });
}
