import { ssoUserData, type SsoUserData } from '@/constants/records';
import { record, text, type ValueOf } from '@/constants/shapes';
import { SIGN_IN_KEY } from '@/constants/storageKeys';
import { config } from '@/platform/config';
import { storage } from '@/platform/storage';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { withRetry } from '@/utils/withRetry';

const storedAuthData = record({ authData: ssoUserData, authToken: text });
type StoredAuthData = ValueOf<typeof storedAuthData>;

/** Rejects if storage can't be read, even after retries. */
async function readAuthData(): Promise<StoredAuthData> {
  const kept = await withRetry(() => storage.get(SIGN_IN_KEY));
  try {
    return storedAuthData(JSON.parse(kept ?? '{}')) ?? {};
  } catch (error) {
    logIfBug(error);
    return {};
  }
}

// Users whose sign-in can't be read count as guests. Otherwise every request would fail until the app is reinstalled.
const getAuthData = (): Promise<StoredAuthData> => readAuthData().catch(fallbackTo({}));

const write = (kept: StoredAuthData) => withRetry(() => storage.set(SIGN_IN_KEY, JSON.stringify(kept)));
const erase = () => withRetry(() => storage.remove(SIGN_IN_KEY));

// Sign-ins and sign-outs are numbered. Tokens can't tell them apart, as a user may get the same one twice.
let lastTurn = 0;
let currentTurn = 0;
const takeTurn = () => (lastTurn += 1);

/**
 * Call this before a request about the user. The returned function tells whether the answer still belongs to them: it
 * returns false after a sign-in or sign-out.
 */
export function createSameUserCheck(): () => boolean {
  const turn = currentTurn;
  return () => turn === currentTurn;
}

/** Sign-ins take their `turn` before they call a server. Rejects if a later sign-in or a sign-out came first. */
async function setAuthData(
  authData: SsoUserData | undefined,
  authToken = '',
  turn = takeTurn(),
): Promise<void> {
  if (turn < currentTurn) throw new Error('The sign-in comes too late');
  currentTurn = turn;
  await write({ authData, authToken });
}

function removeAuthData(): Promise<void> {
  currentTurn = takeTurn();
  return erase();
}

/**
 * The sign-in stored on this phone, and the sign-on service's constants. Without a stored sign-in, the user is a guest.
 */
export const authStorage = {
  REFERRER: config.SSO_REFERRER,
  SOURCE_TYPE: { FACEBOOK: 'F', GMAIL: 'G', APPLE: 'A', SELF: 'S' },
  OTP_FOR: { FORGOT_PASSWORD: 'FORGET_PASSWORD', LOGIN: 'LOGIN', SIGNUP: 'SIGN_UP' },
  SSO_FLOW: { LOGIN: 'LOGIN', REGISTER: 'REGISTER', FORGOT_PASSWORD: 'FORGOT_PASSWORD' },

  getAuthData,
  getAuthToken: async () => (await getAuthData()).authToken ?? '',
  getClientID: async () => (await getAuthData()).authData?.clientId ?? '',
  /** Returns whether this user's token is missing. False if storage can't be read, as the token may still be there. */
  lacksTokenOf: (clientId: string) =>
    readAuthData().then(
      ({ authData, authToken }) => !authToken || (authData?.clientId ?? clientId) !== clientId,
      fallbackTo(false),
    ),
  takeTurn,
  setAuthData,
  removeAuthData,
  /** Undoes a sign-in that failed halfway, and restores the one before it, if any. */
  putBack: (before: StoredAuthData): Promise<void> =>
    (before.authToken ? write(before) : erase()).catch(logIfBug),
} as const;
