import { isGuestAccount, storedUserInfo } from '@/account/currentUser';
import { findBuyingGuestId } from '@/account/purchase/keptPayment';
import { authStorage } from '@/api/authStorage';
import { platformName } from '@/platform/platformName';
import { withCountryCode } from './phoneNumbers';

// Guests who buy on an iPhone get an account without a sign-in. Signing in joins it with the user's own.

/**
 * Returns the guest account to join when signing in on this phone. The guest may have logged out since, or have signed
 * in elsewhere first.
 */
export const findGuestIdToMerge = async (): Promise<string | undefined> =>
  platformName() === 'ios'
    ? (isGuestAccount() && storedUserInfo().userId) || (await findBuyingGuestId())
    : undefined;

/** The request body for joining both accounts, without the code or password. */
export const mergeRequestBody = (number: string, guestId: string) =>
  ({
    cellNumber: withCountryCode(number),
    referrer: authStorage.REFERRER,
    register: false,
    newsletterConsent: false,
    isDummyUser: true,
    dummy_client_id: guestId,
  }) as const;
