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

/** Whether the server has heard of a sign-in, and says nothing of choices that the person has made anywhere. */
export async function hasNoChoices(): Promise<boolean> {
  const session = { clientId: signedInUserId(), token: await authStorage.getAuthToken() };
  const { data: answer, syserror } = await tellOfSignIn(session);
  return answer ? !answer.data.data?.data?.isOnboarded : isRefused(syserror);
}

/** Tells the content API of the sign-in, and answers whether it has heard. Whoever it refuses is signed in all the same. */
export async function openSession(session: Session): Promise<boolean> {
  const { data: answer, syserror } = await tellOfSignIn(session);
  if (answer) void storeTexts([['ISONBOARDED', String(answer.data.data?.data?.isOnboarded ?? false)]]);
  const { status = 500 } = answer ?? syserror?.response ?? {};
  // A server that has agreed may have nothing to add.
  return status < 300 || isRefused(syserror);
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
