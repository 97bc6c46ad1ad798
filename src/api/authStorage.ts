import { ssoUserData, type SsoUserData } from '@/constants/records';
import { record, text, type ValueOf } from '@/constants/shapes';
import { SIGN_IN_KEY } from '@/constants/storageKeys';
import { config } from '@/platform/config';
import { storage } from '@/platform/storage';
import { noteCaught, otherwise } from '@/utils/caught';
import { tryAgain } from '@/utils/tryAgain';

const storedAuthData = record({ authData: ssoUserData, authToken: text });
type StoredAuthData = ValueOf<typeof storedAuthData>;

/** Rejects when the phone does not say what it keeps. */
async function readAuthData(): Promise<StoredAuthData> {
  const kept = await tryAgain(() => storage.get(SIGN_IN_KEY));
  try {
    return storedAuthData(JSON.parse(kept ?? '{}')) ?? {};
  } catch (error) {
    noteCaught(error);
    return {};
  }
}

// Whoever's sign-in cannot be read is a guest. Otherwise every request would fail until the app is installed anew.
const getAuthData = (): Promise<StoredAuthData> => readAuthData().catch(otherwise({}));

const write = (kept: StoredAuthData) => tryAgain(() => storage.set(SIGN_IN_KEY, JSON.stringify(kept)));
const erase = () => tryAgain(() => storage.remove(SIGN_IN_KEY));

// Sign-ins and sign-outs take turns. Tokens could not tell them apart: a person can get the same one twice.
let turns = 0;
let presentTurn = 0;
const takeTurn = () => (turns += 1);

/**
 * An answer belongs to whoever asked. Call this before a request about a person. What it gives says whether they are
 * still here: nobody has signed out or in since.
 */
export function noteAsker(): () => boolean {
  const turn = presentTurn;
  return () => turn === presentTurn;
}

/** A sign-in takes its `turn` before it asks a server. Rejects when a later one, or a sign-out, has come first. */
async function setAuthData(
  authData: SsoUserData | undefined,
  authToken = '',
  turn = takeTurn(),
): Promise<void> {
  if (turn < presentTurn) throw new Error('The sign-in comes too late');
  presentTurn = turn;
  await write({ authData, authToken });
}

function removeAuthData(): Promise<void> {
  presentTurn = takeTurn();
  return erase();
}

/** The sign-in kept on this phone, and the fixed codes of the sign-on service. Nothing stored means a guest. */
export const authStorage = {
  REFERRER: config.SSO_REFERRER,
  SOURCE_TYPE: { FACEBOOK: 'F', GMAIL: 'G', APPLE: 'A', SELF: 'S' },
  OTP_FOR: { FORGOT_PASSWORD: 'FORGET_PASSWORD', LOGIN: 'LOGIN', SIGNUP: 'SIGN_UP' },
  SSO_FLOW: { LOGIN: 'LOGIN', REGISTER: 'REGISTER', FORGOT_PASSWORD: 'FORGOT_PASSWORD' },

  getAuthData,
  getAuthToken: async () => (await getAuthData()).authToken ?? '',
  getClientID: async () => (await getAuthData()).authData?.clientId ?? '',
  /** Whether the phone keeps no token of this person. One that does not say what it keeps may still have it. */
  lacksTokenOf: (clientId: string) =>
    readAuthData().then(
      ({ authData, authToken }) => !authToken || (authData?.clientId ?? clientId) !== clientId,
      otherwise(false),
    ),
  takeTurn,
  setAuthData,
  removeAuthData,
  /** Takes a sign-in back that has failed half-way. Whoever was signed in before it still is. */
  putBack: (before: StoredAuthData): Promise<void> =>
    (before.authToken ? write(before) : erase()).catch(noteCaught),
} as const;
