import * as Apple from 'expo-apple-authentication';
import { noteOutside } from '@/utils/caught';
import type { AppleSignIn } from './appleSignIn';
import { orElse } from '../quietly';

export const appleSignIn: AppleSignIn = {
  isAvailable: () => orElse(() => Apple.isAvailableAsync(), false),
  signIn: async () => {
    try {
      const { user, email, fullName } = await Apple.signInAsync({
        requestedScopes: [Apple.AppleAuthenticationScope.EMAIL, Apple.AppleAuthenticationScope.FULL_NAME],
      });
      const { givenName = null, familyName = null } = fullName ?? {};
      return { status: 'signedIn', profile: { user, email, fullName: { givenName, familyName } } };
    } catch (error) {
      const isCancelled = (error as { code?: string } | undefined)?.code === 'ERR_REQUEST_CANCELED';
      if (!isCancelled) noteOutside(error);
      return { status: isCancelled ? 'cancelled' : 'failed', error: String(error) };
    }
  },
};
