import { SIGN_IN_KEY } from '@/constants/storageKeys';
import { config } from '@/platform/config';
import { storage } from '@/platform/storage';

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

async function getAuthData(): Promise<StoredAuthData> {
  try {
    return JSON.parse((await storage.get(SIGN_IN_KEY)) || '{}') ?? {};
  } catch {
    // Whoever's sign-in cannot be read is a guest. Otherwise every request would fail until the app is installed anew.
    return {};
  }
}

/** The sign-in kept on this phone, and the fixed codes of the sign-on service. Nothing stored means a guest. */
export const authStorage = {
  REFERRER: config.SSO_REFERRER,
  SOURCE_TYPE: { FACEBOOK: 'F', GMAIL: 'G', APPLE: 'A', SELF: 'S' },
  OTP_FOR: { FORGOT_PASSWORD: 'FORGET_PASSWORD', LOGIN: 'LOGIN', SIGNUP: 'SIGN_UP' },
  SSO_FLOW: { LOGIN: 'LOGIN', REGISTER: 'REGISTER', FORGOT_PASSWORD: 'FORGOT_PASSWORD' },

  getAuthData,
  getAuthToken: async () => String((await getAuthData()).authToken ?? ''),
  getClientID: async () => String((await getAuthData()).authData?.clientId ?? ''),
  setAuthData: (authData: SsoUserData | undefined, authToken = '') =>
    storage.set(SIGN_IN_KEY, JSON.stringify({ authData, authToken })),
  removeAuthData: () => storage.remove(SIGN_IN_KEY),
} as const;
