import { authStorage } from '@/api/authStorage';
import { corvidApi } from '@/api/corvidApi';
import { isRefused } from '@/api/plainRequest';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { storage } from '@/platform/storage';
import { storeTexts } from '@/store/storeTexts';
import { noteCaught } from '@/utils/caught';
import { signedInUserId } from './currentUser';
import { untilDone } from './untilDone';

// The content API lists an account's devices, but only those that have reported their sign-in.

type Session = { clientId: string; token: string };

/** Holds the client ID of a sign-in that hasn't been reported yet. */
const KEY = 'sessionToOpen';

export const forgetSession = () => void storage.remove(KEY).catch(noteCaught);

const tellOfSignIn = ({ clientId, token }: Session) =>
  corvidApi.saveAuthData({
    token,
    client_id: clientId,
    device_id: deviceInfo.uniqueId(),
    device_name: `${deviceInfo.brand()}-${deviceInfo.model()}`,
    platform: platformName(),
  });

/** A success without a usable body arrives as a `syserror`. */
function hasHeard({ data: answer, syserror }: Awaited<ReturnType<typeof tellOfSignIn>>): boolean {
  const { status = 500 } = answer ?? syserror?.response ?? {};
  return status < 300 || isRefused(syserror);
}

/** Returns whether the server knows of no preferences that the user has chosen. False while it can't answer. */
export async function hasNoChoices(): Promise<boolean> {
  const session = { clientId: signedInUserId(), token: await authStorage.getAuthToken() };
  const result = await tellOfSignIn(session);
  return hasHeard(result) && !result.data?.data.data?.data?.isOnboarded;
}

/** Reports the sign-in to the content API. Returns whether it has heard, which includes a refusal. */
export async function openSession(session: Session): Promise<boolean> {
  const result = await tellOfSignIn(session);
  const { data: answer } = result;
  if (answer) void storeTexts([['ISONBOARDED', String(answer.data.data?.data?.isOnboarded ?? false)]]);
  return hasHeard(result);
}

/** For users who are already signed in: retries until the sign-in is reported, even after a restart. */
export async function openSessionInTime(session: Session): Promise<void> {
  void storeTexts([[KEY, session.clientId]]);
  await untilDone(async () => {
    const hasHeard = await openSession(session);
    if (hasHeard) forgetSession();
    return hasHeard;
  });
}

/** Resumes what the last run couldn't finish. */
export async function openSessionAtLast(): Promise<void> {
  const clientId = signedInUserId();
  if (clientId && (await storage.get(KEY)) === clientId)
    await openSessionInTime({ clientId, token: await authStorage.getAuthToken() });
}
