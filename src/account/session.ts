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

// The content API lists the devices of an account, and knows only those that have told it of their sign-in.

type Session = { clientId: string; token: string };

/** Whose session could not be opened yet. */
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

/** A server that has agreed may have nothing to add. */
function hasHeard({ data: answer, syserror }: Awaited<ReturnType<typeof tellOfSignIn>>): boolean {
  const { status = 500 } = answer ?? syserror?.response ?? {};
  return status < 300 || isRefused(syserror);
}

/** Whether the server knows of no choices that the person has made anywhere. No when it has not answered. */
export async function hasNoChoices(): Promise<boolean> {
  const session = { clientId: signedInUserId(), token: await authStorage.getAuthToken() };
  const result = await tellOfSignIn(session);
  return hasHeard(result) && !result.data?.data.data?.data?.isOnboarded;
}

/** Tells the content API of the sign-in, and answers whether it has heard. Whoever it refuses is signed in all the same. */
export async function openSession(session: Session): Promise<boolean> {
  const result = await tellOfSignIn(session);
  const { data: answer } = result;
  if (answer) void storeTexts([['ISONBOARDED', String(answer.data.data?.data?.isOnboarded ?? false)]]);
  return hasHeard(result);
}

/** For somebody who is signed in already: a session that cannot be opened now is opened later, also after a restart. */
export async function openSessionInTime(session: Session): Promise<void> {
  void storeTexts([[KEY, session.clientId]]);
  await untilDone(async () => {
    const hasHeard = await openSession(session);
    if (hasHeard) forgetSession();
    return hasHeard;
  });
}

/** Goes on where the last run could not. */
export async function openSessionAtLast(): Promise<void> {
  const clientId = signedInUserId();
  if (clientId && (await storage.get(KEY)) === clientId)
    await openSessionInTime({ clientId, token: await authStorage.getAuthToken() });
}
