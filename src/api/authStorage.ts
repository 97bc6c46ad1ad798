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

const STORAGE_KEY = 'AUTH_DATA_STORAGE_KEY';

async function getAuthData(): Promise<StoredAuthData> {
  const text = await storage.get(STORAGE_KEY);
  try {
    return JSON.parse(text || '{}') ?? {};
  } catch {
    // An unreadable record would otherwise fail every request until the app is installed anew.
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
    storage.set(STORAGE_KEY, JSON.stringify({ authData, authToken })),
  removeAuthData: () => storage.remove(STORAGE_KEY),
} as const;
