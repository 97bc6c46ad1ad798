import { ssoUserRecord, type SsoUserData } from '@/constants/records';
import { record, text, type ValueOf } from '@/constants/shapes';
import { SIGN_IN_KEY } from '@/constants/storageKeys';
import { config } from '@/platform/config';
import { storage } from '@/platform/storage';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { withRetry } from '@/utils/withRetry';

const storedAuthData = record({ authData: ssoUserRecord, authToken: text });
type StoredAuthData = ValueOf<typeof storedAuthData>;

/** Rejects if storage can't be read, even after retries. */
async function readSavedSignIn(): Promise<StoredAuthData> {
  const savedText = await withRetry(() => storage.get(SIGN_IN_KEY));
  try {
    return storedAuthData(JSON.parse(savedText ?? '{}')) ?? {};
  } catch (error) {
    logIfBug(error);
    return {};
  }
}

// Users whose sign-in can't be read are treated as guests, because all their requests would fail otherwise.
const getAuthData = (): Promise<StoredAuthData> => readSavedSignIn().catch(fallbackTo({}));

const saveSignIn = (authData: StoredAuthData) =>
  withRetry(() => storage.set(SIGN_IN_KEY, JSON.stringify(authData)));
const deleteSavedSignIn = () => withRetry(() => storage.remove(SIGN_IN_KEY));

// Each sign-in or sign-out gets a number. Tokens can't identify them, because a user may get the same token twice.
let lastSessionNumber = 0;
let currentSessionNumber = 0;
const reserveSessionNumber = () => (lastSessionNumber += 1);

/**
 * Call this before a request about the user. The returned function checks whether the response still belongs to them:
 * it returns false after a sign-in or sign-out.
 */
export function createSameUserCheck(): () => boolean {
  const sessionNumber = currentSessionNumber;
  return () => sessionNumber === currentSessionNumber;
}

/**
 * Saves a sign-in. Reserve its `sessionNumber` before you call the server. Rejects if a later sign-in or sign-out has
 * already finished.
 */
async function setAuthData(
  authData: SsoUserData | undefined,
  authToken = '',
  sessionNumber = reserveSessionNumber(),
): Promise<void> {
  if (sessionNumber < currentSessionNumber)
    throw new Error('A newer sign-in or sign-out has replaced this one');
  currentSessionNumber = sessionNumber;
  await saveSignIn({ authData, authToken });
}

function removeAuthData(): Promise<void> {
  currentSessionNumber = reserveSessionNumber();
  return deleteSavedSignIn();
}

/** The sign-in saved on this phone, and the constants of the sign-on server. Guests have no saved sign-in. */
export const authStorage = {
  REFERRER: config.SSO_REFERRER,
  SOURCE_TYPE: { FACEBOOK: 'F', GMAIL: 'G', APPLE: 'A', SELF: 'S' },
  OTP_FOR: { FORGOT_PASSWORD: 'FORGET_PASSWORD', LOGIN: 'LOGIN', SIGNUP: 'SIGN_UP' },
  SSO_FLOW: { LOGIN: 'LOGIN', REGISTER: 'REGISTER', FORGOT_PASSWORD: 'FORGOT_PASSWORD' },

  getAuthData,
  getAuthToken: async () => (await getAuthData()).authToken ?? '',
  getClientID: async () => (await getAuthData()).authData?.clientId ?? '',
  /**
   * Whether the user's token is missing on this phone. False if storage can't be read, because the token may still be
   * there.
   */
  checkIfTokenMissing: (clientId: string) =>
    readSavedSignIn().then(
      ({ authData, authToken }) => !authToken || (authData?.clientId ?? clientId) !== clientId,
      fallbackTo(false),
    ),
  reserveSessionNumber,
  setAuthData,
  removeAuthData,
  /** Restores the previous sign-in, if any, after a new one has failed halfway. */
  restore: (previousSignIn: StoredAuthData): Promise<void> =>
    (previousSignIn.authToken ? saveSignIn(previousSignIn) : deleteSavedSignIn()).catch(logIfBug),
} as const;
