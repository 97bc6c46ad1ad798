import { isGuestAccount, storedUserInfo } from '@/account/currentUser';
import { buyingGuest } from '@/account/purchase/keptPayment';
import { authStorage } from '@/api/authStorage';
import { platformName } from '@/platform/platformName';
import { ssoNumber } from './phoneNumbers';

// Whoever buys on an iPhone without signing in gets an account of its own. A sign-in joins it with the person's.

/** That account, for a sign-in on this phone. The guest can have logged out since, or have signed in elsewhere first. */
export const guestToJoin = async (): Promise<string | undefined> =>
  platformName() === 'ios'
    ? (isGuestAccount() && storedUserInfo().userId) || (await buyingGuest())
    : undefined;

/** What the server that joins both accounts is asked with, besides a code or password. */
export const joiningBody = (number: string, guestId: string) =>
  ({
    cellNumber: ssoNumber(number),
    referrer: authStorage.REFERRER,
    register: false,
    newsletterConsent: false,
    isDummyUser: true,
    dummy_client_id: guestId,
  }) as const;
