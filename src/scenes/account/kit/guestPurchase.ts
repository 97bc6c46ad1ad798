import { isGuestAccount, storedUserInfo } from '@/account/currentUser';
import { authStorage } from '@/api/authStorage';
import { platformName } from '@/platform/platformName';
import { ssoNumber } from './phoneNumbers';

// Whoever buys on an iPhone without signing in gets an account of its own. A sign-in joins it with the person's.

export const hasBoughtAsGuest = (): boolean => isGuestAccount() && platformName() === 'ios';

/** What the server that joins both accounts is asked with, besides a code or password. */
export const joiningBody = (number: string) =>
  ({
    cellNumber: ssoNumber(number),
    referrer: authStorage.REFERRER,
    register: false,
    newsletterConsent: false,
    isDummyUser: true,
    dummy_client_id: storedUserInfo().userId,
  }) as const;
