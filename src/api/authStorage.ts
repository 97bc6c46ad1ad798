import { SIGN_IN_KEY } from '@/constants/storageKeys';
import { config } from '@/platform/config';
import { storage } from '@/platform/storage';
import { tryAgain } from '@/utils/tryAgain';

/** The signed-in user as the sign-on service describes them. */
export type SsoUserData = {
  /** Sent as `client_id` and `user_id` everywhere. */
  clientId?: string;
  name?: string;
  email?: string;
  cellNumber?: string;
  contactNumber?: string;
  profile_url?: string;
  registered?: boolean;
  isOnboarded?: boolean;
  isMergeable?: boolean;
  isDummyUser?: boolean;
};

type StoredAuthData = { authData?: SsoUserData; authToken?: string };

/** Rejects when the phone does not say what it keeps. */
async function readAuthData(): Promise<StoredAuthData> {
  const text = await tryAgain(() => storage.get(SIGN_IN_KEY));
  try {
    return JSON.parse(text || '{}') ?? {};
  } catch {
    return {};
  }
}

// Whoever's sign-in cannot be read is a guest. Otherwise every request would fail until the app is installed anew.
const getAuthData = (): Promise<StoredAuthData> => readAuthData().catch(() => ({}));

const setAuthData = (authData: SsoUserData | undefined, authToken = '') =>
  tryAgain(() => storage.set(SIGN_IN_KEY, JSON.stringify({ authData, authToken })));
const removeAuthData = () => tryAgain(() => storage.remove(SIGN_IN_KEY));

/** The sign-in kept on this phone, and the fixed codes of the sign-on service. Nothing stored means a guest. */
export const authStorage = {
  REFERRER: config.SSO_REFERRER,
  SOURCE_TYPE: { FACEBOOK: 'F', GMAIL: 'G', APPLE: 'A', SELF: 'S' },
  OTP_FOR: { FORGOT_PASSWORD: 'FORGET_PASSWORD', LOGIN: 'LOGIN', SIGNUP: 'SIGN_UP' },
  SSO_FLOW: { LOGIN: 'LOGIN', REGISTER: 'REGISTER', FORGOT_PASSWORD: 'FORGOT_PASSWORD' },

  getAuthData,
  getAuthToken: async () => String((await getAuthData()).authToken ?? ''),
  getClientID: async () => String((await getAuthData()).authData?.clientId ?? ''),
  /** Whether the phone keeps no token of this person. One that does not say what it keeps may still have it. */
  lacksTokenOf: (clientId: string) =>
    readAuthData().then(
      ({ authData, authToken }) => !authToken || (authData?.clientId ?? clientId) !== clientId,
      () => false,
    ),
  setAuthData,
  removeAuthData,
  /** Takes a sign-in back that has failed half-way. Whoever was signed in before it still is. */
  putBack: ({ authData, authToken }: StoredAuthData): Promise<void> =>
    (authToken ? setAuthData(authData, authToken) : removeAuthData()).catch(() => {}),
} as const;
