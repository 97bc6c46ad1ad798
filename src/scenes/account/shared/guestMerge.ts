import { hasGuestAccount, getStoredUserInfo } from '@/account/currentUser';
import { findGuestBuyerId } from '@/account/purchase/pendingPayments';
import { authStorage } from '@/api/authStorage';
import { platformName } from '@/platform/platformName';
import { withCountryCode } from './phoneNumbers';

// Guests who buy on an iPhone get an account without signing in. When they sign in, it's merged with their own account.

/**
 * Returns the ID of the guest account that the next sign-in should merge, if there is one. The guest may have signed
 * out since, or signed in to an account that couldn't take over their plan.
 */
export const findGuestIdToMerge = async (): Promise<string | undefined> =>
  platformName() === 'ios'
    ? (hasGuestAccount() && getStoredUserInfo().userId) || (await findGuestBuyerId())
    : undefined;

/** The sign-in request that also merges the guest account. Callers add the code or password. */
export const createMergeRequestBody = (phoneNumber: string, guestId: string) =>
  ({
    cellNumber: withCountryCode(phoneNumber),
    referrer: authStorage.REFERRER,
    register: false,
    newsletterConsent: false,
    isDummyUser: true,
    dummy_client_id: guestId,
  }) as const;
